#pragma once

#include "engine/data/Json.h"
#include "engine/object/World.h"
#include "engine/scene/ValueReader.h"

#include <gtest/gtest.h>

namespace Trevalo
{
/// Gives an inactive object a component that only scenes name, with its settings as a scene writes them.
inline engine::Component& AddByName(engine::SceneObject& object, const std::string& name, const std::string& settings)
{
    const engine::Type* type = engine::Type::Find(name);
    if (!type)
        throw std::runtime_error("no class " + name);
    engine::Component* component = object.Add(*type);
    engine::ValueReader reader;
    reader.ReadFields(type->fields(), component, engine::Json::Parse(settings), name);
    EXPECT_EQ(reader.errors, std::vector<std::string>());
    return *component;
}
}
