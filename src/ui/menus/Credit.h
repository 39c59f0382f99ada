#pragma once

#include "engine/math/Bounds.h"
#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
struct CreditData
{
    std::string title;
    std::vector<std::string> people;

    static void Describe(engine::Fields<CreditData>& fields);
};

/// Lays out a title and the names below it.
class Credit : public engine::Component
{
public:
    using Text = engine::Handle<engine::TextSprite>;

    Text title;
    Text person; ///< copied for each name
    float lineSpacing = 0;

    static void Describe(engine::Fields<Credit>& fields);

    const CreditData& Data() const { return data; }
    void SetData(CreditData value);
    const std::vector<Text>& Lines() const { return lines; }
    engine::Bounds Bounds() const;

protected:
    void OnCreate() override;

private:
    CreditData data;         ///< may be set in the scene
    std::vector<Text> lines; ///< the title first
};
}
