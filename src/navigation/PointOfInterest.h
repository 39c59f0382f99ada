#pragma once

#include "engine/math/Color.h"
#include "mission/level/LevelElement.h"

namespace engine
{
class Renderer;
class Template;
}

namespace Trevalo
{
enum class POIModel
{
    None = 0,
    Bicycle = 1,
    Box_Crate = 2,
    Box_Small = 3,
    SiliconTrash = 4,
    Buoy = 5,
};
void Describe(engine::Names<POIModel>& names);

/// Something to be found and driven into, in any order. Each one gives more time.
class PointOfInterest : public Levels::LevelElement
{
public:
    struct ModelTemplate
    {
        POIModel model = POIModel::None;
        std::shared_ptr<engine::Template> prefab;

        static void Describe(engine::Fields<ModelTemplate>& fields);
    };

    std::vector<ModelTemplate> models;
    engine::Handle<engine::SceneObject> visualStageObject; ///< the light around it, modelled one metre in size
    engine::Handle<engine::Renderer> visualRenderer;
    engine::Color visualsColor;
    std::string materialColorPropertyName = "_Color";
    float colorChangeSpeed = 0;           ///< change of opacity per second
    float visualToCollidrScaleFactor = 0; ///< size of the light, relative to the trigger
    float timeBonus = 30;                 ///< seconds

    static inline engine::Event<int> HintFound; ///< with the hint's number

    static void Describe(engine::Fields<PointOfInterest>& fields);

    bool IsVisited() const { return isVisited; }
    /// False takes the visit back, with its bonus.
    void SetVisited(bool value);

    void ResetObjectState() override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& collider) override;
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;

private:
    void SetVisuals();
    void SetAlpha(float value);
    engine::Routine ChangeAlpha(float target);

    engine::Vector3 boxCenter;
    engine::Vector3 boxSize;
    POIModel model = POIModel::None;
    engine::Handle<engine::SceneObject> modelInstance;
    int hintID = -1; ///< hint to show when it is found; −1 for none
    float alpha = 0; ///< of the light
    bool isVisited = false;
    bool hintShown = false; ///< in this try
};
}
