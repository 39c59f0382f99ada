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
    int maxMarks = 1024;          ///< sections that are seen
    float markWidth = 0.275f;     ///< metres; a wheel writes its own before each addition
    float groundOffset = 0.02f;   ///< metres above the ground
    bool useMinDistance = true;
    float minDistance = 0.1f; ///< metres between the sections of a strip

    static void Describe(engine::Fields<Skidmarks>& fields);

    /// Adds a section after `lastIndex`, or begins a strip with −1. Gives the index to hand in next time: the new one's, or
    /// still the last one's while the wheel is too close to it. Below intensity 0 there is no mark: −1.
    int AddSkidMark(const engine::Vector3& pos, const engine::Vector3& normal, float intensity, int lastIndex);
    int AddSkidMark(const engine::Vector3& pos, float intensity, int lastIndex) { return AddSkidMark(pos, up, intensity, lastIndex); }

    /// How many there were ever, and which of them come first. While time is turned back the others wait, unseen.
    int Count() const { return numMarks; }
    void SetCount(int value);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    /// Six wheels that slide add 50 a second each, and half a minute can be taken back. Then older ones are seen again.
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

    std::vector<MarkSection> skidmarks;               ///< a ring
    std::vector<engine::Handle<SkidmarksPage>> pages; ///< so that a frame's new marks cost no more than one or two of them
    int numMarks = 0;                                 ///< ever
};
}
