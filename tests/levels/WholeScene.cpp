/*
 * Turns a scene into a map from names to words and numbers, and compares such maps to find what
 * has changed. The constructor walks the objects from the roots down. One Note records an object's
 * activity, pose and size, then goes on to its components and children; the other records a
 * component, and Read flattens the values of its fields into the entry of that field. Names on the
 * list of what is not compared are erased after the walk. ChangesSince takes several usual
 * snapshots and reports where they agree with each other, but not with this one.
 */
#include "WholeScene.h"

#include "base/records/ValueText.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Number.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Environment.h"
#include "engine/scene/Layers.h"
#include "engine/sprite/TextSprite.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

using namespace engine;

namespace Trevalo
{
namespace
{
/// Traffic cars and pedestrians: each start places them differently, but there are either some or none.
bool IsCrowd(const std::string& path) { return path == "/People" || path == "/Traffic" || path == "/traffic"; }

constexpr float sway = 0.4f; ///< metres; how far things move in the wind or on their springs

/// What is not compared, by a part of its name.
constexpr std::array leftOut{
    // taken for good, or tells of the player's progress
    "/Coin",
    "/reward",
    "/store/",
    "/end_screen",
    "/mission description",
    "/story menu",
    "/comic/",
    "/tutorials/",
    "/highlight",
    "/hud/cameras",
    // moves with the sea, the wind or by chance
    "/adrift",
    "/buoy_",
    "/Drifting",
    "/under way",
    "/Yacht",
    "_boat/look",
    "/LifeRaft",
    "/gulls",
    "/songbirds",
    "/rain",
    "/exhaust",
    "/pointer",
    "/marks/car",
    "|Wheel state",
    // keeps its last look until it is used again
    "/AudioManager",
    "/HubrexStuff",
    "/Sevrin Tasklets",
    "/loading_menu",
    "/messages/",
    "/road_arrow",
    "/splash",
    "/binoculars/tap",
    "/glow of a crash",
    "/time rewind/",
    "/Roadside Camera",
    "/WaypointArrow/eye",
    "what the camera looks at",
    "what is backed up to",
    "|StageObjectAnimation",
    "|Frame.materials",
    "|Sprite.materials",
};
// A part may match anywhere in the name. As the names of children, components and fields begin
// with the path of their object, "/Coin" also drops "/Road/Coin 2/look|pose". A part that ends in
// a slash, such as "/comic/", drops only what is below the object and keeps the object's own
// entries.
bool IsLeftOut(const std::string& name)
{
    return std::ranges::any_of(leftOut, [&](const char* part) { return name.find(part) != std::string::npos; });
}

/// "name", or "name 2" for the second child of that name.
std::string NameAmong(const std::string& name, std::map<std::string, int>& names)
{
    // A new name starts at 0 in the map, so the first one counts as 1 and stays bare. The numbers
    // follow the order of the siblings, so two snapshots match only where that order is the same.
    const int number = ++names[name];
    return number == 1 ? name : name + " " + std::to_string(number);
}
}

// The leeway and the share of two percent are taken from the left side alone, so the order of the
// operands matters. ChangesSince puts the usual snapshot on the left.
bool WholeScene::Detail::operator==(const Detail& other) const
{
    const auto areAlike = [this](float a, float b) {
        // For 359.9 and 0.1, the difference of 359.8 becomes 0.2. The same goes for numbers that
        // are no angles: 10 and 370 are alike, too.
        const float apart = std::abs(std::remainder(a - b, 360.0f)); // it may be an angle
        // With the usual leeway, 100 and 102 are alike, since 2 <= 0.05 + 2, but 100 and 103 are
        // not. The plain comparison is needed for two equal infinities, whose difference is NaN,
        // and the last part because NaN doesn't even equal itself.
        return a == b || apart <= leeway + 0.02f * std::abs(a) || (std::isnan(a) && std::isnan(b));
    };
    // Different counts of numbers make the details differ, however close the numbers are.
    return words == other.words && std::ranges::equal(numbers, other.numbers, areAlike);
}

std::string WholeScene::Detail::Text() const
{
    std::string text = words;
    for (const float number : numbers)
        text += (text.empty() ? "" : " ") + ToText(number, 2);
    return text;
}

WholeScene::WholeScene(const World& world)
{
    std::map<std::string, int> names;
    for (SceneObject* root : world.Roots())
        Note(*root, "/" + NameAmong(root->Name(), names));
    // The walk itself doesn't look at the list, so unwanted names are dropped here in one go. The
    // two entries below are added later and are not checked against it.
    std::erase_if(details, [](const auto& each) { return IsLeftOut(each.first); });
    const Environment& around = Environment::Current();
    details["|surroundings"] = {
        "", {around.ambientIntensity, around.ambientSky.r, around.fogEnd, around.fogMost, around.seaLevel, around.swell}};
    details["|time and volume"] = {"", {GameTime().Scale(), World::Current().Get<AudioMixer>().Volume()}};
}

void WholeScene::Note(SceneObject& object, const std::string& path)
{
    // The return ends the walk at this object, so neither the components nor the children of a
    // crowd get entries. The path must match exactly, which only a root's path can do.
    if (IsCrowd(path))
    {
        const bool isThere = bool(object.FindBelow<RigidBody>()); // traffic lights have none
        details[path] = {isThere ? "busy" : "empty", {}};
        return;
    }
    const Vector3 place = object.LocalPosition(), size = object.LocalScale();
    // Two directions stand for the rotation, since a quaternion and its negative turn things alike
    // but would differ in their numbers.
    const Vector3 front = object.LocalRotation() * Vector3::Forward(), up = object.LocalRotation() * Vector3::Up();
    const bool isHidden = object.Layer() == Layers::Current().Index("GUIInvisible");
    details[path] = {!object.IsActiveSelf() ? "inactive" : isHidden ? "hidden" : "active", {}};
    // The word above is noted before this return, so a change between shown and hidden still gives
    // a line. The details then exist in one of the snapshots only, and ChangesSince is silent
    // about those.
    if (!object.IsActive() || isHidden || size.x * size.y * size.z == 0)
        return; // what is hidden is brought up to date before it is shown
    // The leeway of 0.4 holds for the directions as well: a turn by 20 degrees from straight ahead
    // moves front.x by 0.34 and passes, one by 30 degrees moves it by 0.5 and is noticed.
    details[path + "|pose"] = {"", {place.x, place.y, place.z, front.x, front.y, front.z, up.x, up.y, up.z}, sway};
    details[path + "|size"] = {"", {size.x, size.y, size.z}};
    std::map<std::string, int> names;
    for (Component* component : object.Components())
        if (component)
            Note(*component, path + "|" + NameAmong(component->ComponentType().name, names));
    // Components and children are counted apart. Without this, a child that is named like a
    // component would get the number 2.
    names.clear();
    for (int i = 0; i < object.ChildCount(); ++i)
        Note(object.Child(i), path + "/" + NameAmong(object.Child(i).Name(), names));
}

void WholeScene::Note(Component& component, const std::string& name)
{
    const Type& type = component.ComponentType();
    // This gives the start of the whole object, whatever class it has. The places of the state
    // values are counted from there, and a pointer to the base class may point elsewhere.
    const void* whole = dynamic_cast<void*>(&component);
    details[name] = {component.IsEnabled() ? "on" : "off", {}};
    if (!component.IsEnabled())
        return;
    for (const Field& field : type.fields().fields)
        field.Read(whole, [&](const void* value) { Read(*field.type, value, details[name + "." + std::string(field.name)]); });
    Detail& state = details[name + " state"];
    state.leeway = sway;
    for (const StateValue& value : type.state().values)
    {
        std::vector<std::byte> bytes(value.size);
        value.take(static_cast<const char*>(whole) + value.place, bytes.data());
        // Such a size can't be a row of floats, so each byte becomes a number. A flag that changes
        // from 0 to 1 exceeds the leeway of 0.4 and is noticed.
        if (value.size % sizeof(float) != 0)
            for (const std::byte byte : bytes)
                state.numbers.push_back(float(byte));
        else
            for (std::size_t i = 0; i < value.size; i += sizeof(float))
            {
                // The same four bytes are read in both ways. The float 1.0 is 1065353216 as an
                // integer, far above the limit, and stays a float; the integer 3 is below it and
                // is taken as 3. Zero is the same either way.
                float number;
                int integer;
                std::memcpy(&number, &bytes[i], sizeof number);
                std::memcpy(&integer, &bytes[i], sizeof integer);
                // The types aren't known, but an integer read as a float would be tiny.
                state.numbers.push_back(std::abs(integer) < 1'000'000 ? float(integer) : number);
            }
    }
    if (const auto* text = dynamic_cast<const TextSprite*>(&component))
        details[name + " text"] = {text->Text(), {}};
    if (const auto* sound = dynamic_cast<const AudioSource*>(&component))
        details[name + " sound"] = {sound->IsPlaying() ? "plays" : "is silent", {}};
}

// Appends to the entry and doesn't clear it, so the parts of a record or the elements of a list
// run together in one Detail, in their order.
void WholeScene::Read(const ValueType& type, const void* value, Detail& to, int depth)
{
    using enum ValueKind;
    // Lists and records go down only while depth is below this. A list at depth 3 still adds its
    // count, but not its elements.
    constexpr int deepest = 3;
    switch (type.kind)
    {
    case Float:
    case Vector2:
    case Vector3:
    case Vector4:
    case Quaternion:
    case Color:
    case Rect:
        // The count follows from the size: a Vector3 of 12 bytes gives three numbers.
        for (std::size_t i = 0; i < type.size / sizeof(float); ++i)
            to.numbers.push_back(static_cast<const float*>(value)[i]);
        break;
    case Reference:
        // Only the name of the target is noted, not its contents, so objects that refer to each
        // other can't lead in circles. A component goes by the name of its object, and a reference
        // without a living target adds nothing.
        if (Living* living = type.living(value))
        {
            const auto* component = dynamic_cast<Component*>(living);
            const auto* object = component ? &component->Object() : dynamic_cast<SceneObject*>(living);
            to.words += "->" + (object ? object->Name() : "");
        }
        break;
    case List:
        to.words += "[" + std::to_string(type.count(value)) + "]";
        for (std::size_t i = 0; type.at && i < type.count(value) && depth < deepest; ++i)
            Read(type.element(), type.at(const_cast<void*>(value), i), to, depth + 1);
        break;
    case Record:
        for (const Field& field : type.fields().fields)
            if (depth < deepest)
                field.Read(value, [&](const void* part) { Read(*field.type, part, to, depth + 1); });
        break;
    case Map: type.visit(const_cast<void*>(value), [&](const void*, void* each) { Read(type.element(), each, to, depth + 1); }); break;
    case Pointer:
        // Following a pointer doesn't use up any depth. A null target adds nothing.
        if (const void* target = type.element ? type.target(value) : nullptr)
            Read(type.element(), target, to, depth);
        break;
    // Values of these kinds add nothing to the entry, so a change in them goes unnoticed.
    case Any:
    case Other: break;
    default: to.words += DataManagement::ValueToText(type, value) + " ";
    }
}

// There must be at least one usual snapshot, as the first one is what this scene and the other
// usual ones are compared with. If a door is "active" in all of them and "inactive" here, the line
// is "/door: inactive, not active".
std::vector<std::string> WholeScene::ChangesSince(const std::vector<WholeScene>& usual) const
{
    const auto find = [](const WholeScene& scene, const std::string& name) {
        const auto found = scene.details.find(name);
        return found == scene.details.end() ? nullptr : &found->second;
    };
    std::map<std::string, Detail> all = details;
    // Adds the names that are missing here, so that what has gone is found, too. Names that are
    // there already keep their own detail, but only the names matter below.
    all.insert(usual.front().details.begin(), usual.front().details.end());
    std::vector<std::string> changes;
    for (const auto& [name, detail] : all)
    {
        const Detail *was = find(usual.front(), name), *is = find(*this, name);
        // Two missing details count as equal, a missing one and a present one do not.
        const auto isAsBefore = [&](const Detail* now) { return was && now ? *was == *now : was == now; };
        if (isAsBefore(is) || !std::ranges::all_of(usual, [&](const WholeScene& scene) { return isAsBefore(find(scene, name)); }))
            continue;
        if (was && is)
            changes.push_back(name + ": " + is->Text() + ", not " + was->Text());
        else if (name.find('|') == std::string::npos) // a whole object, not its details
            changes.push_back(name + (was ? " is gone" : " is there, too"));
    }
    return changes;
}
}
