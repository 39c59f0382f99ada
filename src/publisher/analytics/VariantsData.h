#pragma once

#include <string>

namespace Trevalo::Statistics::Variants
{
enum class SceneType
{
    menu,
    game,
    common,
};

/// Which variant of an experiment this player sees.
class VariantsData
{
public:
    int Variant = 0;
    std::string VariantName;
    std::string ExperimentName;

    /// From min up to, but not including, max.
    void RandomVariant(int min = 0, int max = 1);

    void SendVariantsData() const;
    static void SendVariantsData(SceneType type, const std::string& expName, int varInt);
    static void LogEvent(const std::string& info);
    static void LogEvent(const std::string& varname, const std::string& expname, int varint);
    static void LogEvent(const std::string& ExpName, const std::string& Var);

    /// Each variant has an entry of its own: loading confirms the present one, or goes back to 0.
    void SaveVariant() const;
    void SaveVariant(SceneType type) const;
    void LoadVariant();
    void LoadVariant(SceneType type);
};
}
