#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Material;
}

namespace Trevalo
{
class SkidmarksPage;

/// The marks that sliding wheels leave on the ground: strips of sections, of which it keeps the latest.
class Skidmarks : public engine::Component
{
public:
    std::shared_ptr<engine::Material> material;
    engine::Vector3 up{0, 0, -1}; ///< the ground's normal where none is given
    int maxMarks = 1024;          ///< number of visible sections
    float markWidth = 0.275f;     ///< metres; each wheel sets its own before it adds a section
    float groundOffset = 0.02f;   ///< metres above the ground
    bool useMinDistance = true;
    float minDistance = 0.1f; ///< metres between the sections of a strip

    static void Describe(engine::Fields<Skidmarks>& fields);

    /// Adds a section after `lastIndex`, or starts a strip if that is −1. Returns the index to pass next time: the new section's, or
    /// `lastIndex` while the wheel is too close to it. An intensity below 0 leaves no mark and returns −1.
    int AddSkidMark(const engine::Vector3& pos, const engine::Vector3& normal, float intensity, int lastIndex);
    int AddSkidMark(const engine::Vector3& pos, float intensity, int lastIndex) { return AddSkidMark(pos, up, intensity, lastIndex); }

    /// Number of sections ever added. A rewind lowers it; the sections beyond it are kept, but hidden.
    int Count() const { return numMarks; }
    void SetCount(int value);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    /// Six sliding wheels add 50 sections a second each, and a rewind of up to 30 seconds makes older sections visible again.
    static constexpr int keptForRewind = 6 * 50 * 30;

    /// Indices count all sections ever.
    struct MarkSection
    {
        engine::Vector3 pos;
        engine::Vector3 posl; ///< the strip's edges
        engine::Vector3 posr;
        float intensity = 0;
        int lastIndex = -1; ///< −1: begins a strip
        int nextIndex = -1;
    };

    static constexpr int pageSize = 64;
    MarkSection& At(int index) { return skidmarks[std::size_t(index) % skidmarks.size()]; }
    SkidmarksPage& PageOf(int index) { return *pages[std::size_t(index % maxMarks / pageSize)]; }
    void Draw(int first, SkidmarksPage& page);

    std::vector<MarkSection> skidmarks;               ///< ring buffer
    std::vector<engine::Handle<SkidmarksPage>> pages; ///< one mesh each, so that a frame's new marks rebuild only one or two
    int numMarks = 0;                                 ///< sections ever added
};
}
