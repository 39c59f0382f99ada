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
    int GetVar() const { return Variant; }
    const std::string& GetVarName() const { return VariantName; }
    const std::string& GetExpName() const { return ExperimentName; }
    void SetVariantData(int i, const std::string& VarName, const std::string& ExpName);
    void SetVariant(int i) { Variant = i; }
    void SetVariantName(const std::string& Varname) { VariantName = Varname; }
    void SetExperimentName(const std::string& ExpName) { ExperimentName = ExpName; }

    /// Draws a variant from min up to, but not including, max.
    void RandomVariant(int min = 0, int max = 1);

    void SendVariantsData() const;
    static void SendVariantsData(SceneType type, const std::string& expName, int varInt);
    static void LogEvent(const std::string& info);
    static void LogEvent(const std::string& varname, const std::string& expname, int varint);
    static void LogEvent(const std::string& ExpName, const std::string& Var);

    /// Each variant is saved under a key of its own, so loading keeps the current variant if it was saved and otherwise resets it to 0.
    void SaveVariant() const;
    void SaveVariant(SceneType type) const;
    void LoadVariant();
    void LoadVariant(SceneType type);

private:
    int Variant = 0;
    std::string VariantName;
    std::string ExperimentName;
};
}
