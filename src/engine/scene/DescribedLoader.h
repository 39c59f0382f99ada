#pragma once

#include "ValueReader.h"
#include "engine/data/ResourceStore.h"
#include "engine/object/Fields.h"

namespace engine
{
/// Fills a described object from a JSON resource; mistakes are logged with the file.
void ReadDescribed(const ResourceFile& file, const FieldTable& fields, void* object);

/// Makes a described class loadable from JSON files. Belongs in its source file: `const DescribedLoader<AnimationClip> loader;`
template <class T>
struct DescribedLoader : ResourceLoader<T>
{
    DescribedLoader()
        : ResourceLoader<T>({".json"}, [](const ResourceFile& file) {
              auto made = std::make_shared<T>();
              ReadDescribed(file, FieldsOf<T>(), made.get());
              return made;
          })
    {
    }
};
}
