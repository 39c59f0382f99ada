/*
 * Copies the original's text at each late update, without checking for a change; original must be
 * set.
 */
#include "TextMirror.h"

#include "engine/sprite/TextSprite.h"

namespace Trevalo
{
namespace
{
const engine::Registered<TextMirror> registered;
}

void TextMirror::Describe(engine::Fields<TextMirror>& fields) { fields.Add<&TextMirror::original>(); }

void TextMirror::OnLateUpdate() { Get<engine::TextSprite>()->SetText(original->Text()); }
}
