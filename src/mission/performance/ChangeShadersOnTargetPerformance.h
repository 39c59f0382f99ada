#pragma once

#include "ChangeParametersOnTargetPerformanceBaseClass.h"

namespace engine
{
class Material;
}

namespace Performance
{
/// Values of the property "_Mode" of standard materials.
enum class StandardShaderMode
{
    Opaque = 0,
    Cutout = 1,
    Fade = 2,
    Transparent = 3,
};
void Describe(engine::Names<StandardShaderMode>& names);

/// Gives materials simpler shaders on slow devices. Remembers the original shader of each material, so that a change of the class can
/// replace it again.
class ChangeShadersOnTargetPerformance : public ChangeParametersOnTargetPerformanceBaseClass
{
public:
    struct ShaderQualityPair
    {
        DevicePerformanceClass devicePerformance = DevicePerformanceClass::Slow; ///< and slower ones
        std::string changeToShader;
        static void Describe(engine::Fields<ShaderQualityPair>& fields);
    };
    struct ShaderDeviceTypePair
    {
        iOSDeviceType deviceType = iOSDeviceType::Undefined;
        std::string changeToShader;
        static void Describe(engine::Fields<ShaderDeviceTypePair>& fields);
    };
    struct ShaderQualityCahnge
    {
        std::string baseShader;
        StandardShaderMode mode = StandardShaderMode::Opaque; ///< only for standard shaders
        std::vector<ShaderQualityPair> shaderQualityPair;
        std::vector<ShaderDeviceTypePair> shaderDeviceTypePair;
        static void Describe(engine::Fields<ShaderQualityCahnge>& fields);
    };

    static constexpr const char* qualityChagned = "qualityChanged";
    static constexpr const char* deviceTypeChanged = "deviceTypeChanged";

    std::vector<ShaderQualityCahnge> shaderQualityChange;

    static void Describe(engine::Fields<ChangeShadersOnTargetPerformance>& fields);

protected:
    void OnCreate() override;
    bool SetParameters(const Parameters& parameters) override;
    void InitFunctionalityParams(PerformanceFunctionality functionality) override;

private:
    void InitQuality();
    void HandleLoadSceneFinished(const std::string& sceneName);
    void LevelLoaded();
    void UpdateStageObjectList();
    bool changeShaders();

    std::map<std::shared_ptr<engine::Material>, std::string> materials; ///< materials in use, with the keys of their original shaders
    std::map<std::string, std::string> shadersPair;                     ///< replacement shaders by key
};
}
