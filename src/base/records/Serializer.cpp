/*
 * Turns records into bytes and back by joining a GraphWriter or GraphReader with the binary or the
 * XML form. A call makes its own output or input and its own writer or reader, so no ids or notes
 * pass from one call to the next. Exceptions derived from std::exception end in Try, which logs
 * them and returns an empty result.
 */
#include "Serializer.h"

#include "BinaryInput.h"
#include "BinaryOutput.h"
#include "GraphReader.h"
#include "GraphWriter.h"
#include "XmlInput.h"
#include "XmlOutput.h"
#include "engine/data/Log.h"

namespace DataManagement
{
namespace
{
/// Returns the result of the call, or an empty one after an error, which is logged.
template <class Call>
auto Try(const char* failure, Call call) -> decltype(call())
{
    try
    {
        return call();
    }
    catch (const std::exception& error)
    {
        engine::Log().Info(std::string(failure) + " " + error.what());
        return {};
    }
}

constexpr char readFailure[] = "An error occured during the deserialization. Details are in the inner exception.";
constexpr char writeFailure[] = "An error occured during the serialization.";
}

Bytes Serializer::Write(const engine::ValueType& type, const void* record)
{
    return Try(writeFailure, [&] {
        BinaryOutput output;
        GraphWriter(output).WriteRoot(type, record);
        return output.Bytes();
    });
}

std::shared_ptr<void> Serializer::Read(const engine::ValueType& type, std::span<const std::byte> bytes)
{
    return Try(readFailure, [&]() -> std::shared_ptr<void> {
        // The guesses last through all tries, while the input and the reader are made anew, since
        // a failed try leaves them half used. After a GraphError the next guess is chosen with the
        // position reached; if there is none, the error goes on to Try. Other exceptions end the
        // loop at once.
        for (LengthGuesses guesses(bytes.size());;)
        {
            BinaryInput input(bytes, guesses);
            try
            {
                std::shared_ptr<void> root = GraphReader(input).ReadRoot(type);
                input.CheckEnd();
                return root;
            }
            catch (const GraphError&)
            {
                if (!guesses.Next(input.Position()))
                    throw;
            }
        }
    });
}

Bytes Serializer::WriteXML(const engine::ValueType& type, const void* record)
{
    return Try(writeFailure, [&] {
        XmlOutput output;
        GraphWriter(output).WriteRoot(type, record);
        const std::string text = output.Text();
        const std::byte* const begin = reinterpret_cast<const std::byte*>(text.data());
        return Bytes(begin, begin + text.size());
    });
}

std::shared_ptr<void> Serializer::ReadXML(const engine::ValueType& type, std::span<const std::byte> bytes)
{
    return Try(readFailure, [&] {
        XmlInput input({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
        return GraphReader(input).ReadRoot(type);
    });
}
}
