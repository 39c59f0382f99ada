#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

#include <string>

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// Breaks a text into rows that are no wider than allowed.
class exSpriteFontLayout : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> SpriteFont; ///< defaults to the one on its object
    float MaxWidth = 400;                          ///< in the units of the letters' widths
    float MaxHeight = 150;
    int maxRows = 0;

    static void Describe(engine::Fields<exSpriteFontLayout>& fields);

    int Rows() const { return rows; }
    void SetText(const std::string& text);
    /// The scale at which the rows fit; it is not applied.
    engine::Vector2 SetFontScale() const;

protected:
    void OnStart() override;

private:
    int rows = 0;
    float initialScale = 1;
};
}
