/*
 * A libFuzzer target for Garage::Depot alone. The start silences the log, writes four seed records
 * and adds their folder to the arguments. Each input is then read as XML or binary, depending on
 * its first byte, and a depot that results is written again to try the writer with it.
 */
#include "core/data/Garage.h"
#include "core/data/Serializer.h"
#include "engine/data/File.h"
#include "engine/data/Log.h"
#include "engine/data/Services.h"

#include <filesystem>

/// Feeds the readers of records with files that are nearly right. Run it with a folder to keep what it finds.
namespace
{
using DataManagement::Bytes;
using DataManagement::Serializer;

class SilentLog : public engine::LogWriter
{
    void Print(engine::LogType, std::string_view, std::string_view) override {}
};
}

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments)
{
    engine::Services::Current().log = std::make_shared<SilentLog>();

    if (*count > 1 && engine::FileExists((*arguments)[*count - 1]))
        return 0; // one file alone, to see its fault again

    // Static, as the arguments keep a pointer to its characters. The name is fixed, so later runs
    // write to the same folder.
    static std::string folder = std::filesystem::temp_directory_path() / "records-fuzz-seeds";
    const auto depot = Garage::MakeDepot();
    const Garage::Size size;
    engine::CreateFolder(folder);
    engine::WriteFile(folder + "/depot", Serializer::Serialize(depot));
    engine::WriteFile(folder + "/depot.xml", Serializer::SerializeXML(depot));
    // Inputs are read as depots, so this seed is sound in form but of another type.
    engine::WriteFile(folder + "/size", Serializer::Serialize(size));
    engine::WriteFile(folder + "/size.xml", Serializer::SerializeXML(size));

    // The given array can't grow, so a copy takes the extra folder. It must outlive this function.
    static std::vector<char*> all(*arguments, *arguments + *count);
    all.push_back(folder.data());
    *count = int(all.size());
    // Added after counting, because the closing null is no argument.
    all.push_back(nullptr);
    *arguments = all.data();
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    const std::span bytes(reinterpret_cast<const std::byte*>(data), size);
    // The size is tested before the first byte is read, so an empty input goes to the binary
    // reader.
    const auto depot = size && *data == '<' ? Serializer::DeserializeXML<Garage::Depot>(bytes)
                                            : Serializer::Deserialize<Garage::Depot>(bytes);
    if (depot)
        Serializer::Serialize(depot);
    return 0;
}
