/*
 * Keeps tyre marks as numbered sections, linked into strips, and draws the latest maxMarks of them
 * as quads spread over several pages. A wheel passes the index that AddSkidMark returned back in
 * as lastIndex to continue its strip; −1 starts a new one. Adding only flags the pages concerned,
 * and OnUpdate rebuilds each flagged page once, however many sections were added. The recorder
 * tracks just the number of sections, so a rewind sets the count back and redraws.
 */
#include "Skidmarks.h"

#include "SkidmarksPage.h"
#include "engine/object/World.h"
#include "engine/render/Material.h"
#include "mission/recording/IntervalFrameRecorder.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
class SkidmarksStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override { Changes<&Skidmarks::Count, &Skidmarks::SetCount>(*Get<Skidmarks>()); }
};

const Registered<Skidmarks, SkidmarksStateRecorder> registered;
}

void Skidmarks::Describe(Fields<Skidmarks>& fields)
{
    fields.Add<&Skidmarks::material, &Skidmarks::maxMarks, &Skidmarks::groundOffset, &Skidmarks::useMinDistance, &Skidmarks::minDistance>();
}

void Skidmarks::OnCreate()
{
    // The extra room holds sections that are no longer drawn but come back into view when the
    // count is set back.
    skidmarks.resize(std::size_t(maxMarks + keptForRewind));
    for (int first = 0; first < maxMarks; first += pageSize)
    {
        const Handle<SkidmarksPage> page = World::Current().New<SkidmarksPage>("marks", &Object());
        page->SetSharedMaterial(material);
        page->castsShadows = false;
        pages.push_back(page);
    }
}

int Skidmarks::AddSkidMark(const Vector3& pos, const Vector3& normal, float intensity, int lastIndex)
{
    if (intensity < 0)
        return -1;
    if (lastIndex <= numMarks - maxMarks)
        lastIndex = -1; // too old to be visible
    MarkSection section{.pos = pos + normal * groundOffset, .intensity = std::min(intensity, 1.0f), .lastIndex = lastIndex};
    if (lastIndex != -1)
    {
        MarkSection& last = At(lastIndex);
        // Returning the old index lets the caller measure from the same section again, until the
        // wheel has moved far enough.
        if (useMinDistance && Distance(section.pos, last.pos) < minDistance)
            return lastIndex;
        const Vector3 aside = Normalized(Cross(section.pos - last.pos, normal)) * (markWidth * 0.5f);
        section.posl = section.pos + aside;
        section.posr = section.pos - aside;
        if (last.lastIndex == -1) // a strip's first section gets its direction from the second
        {
            last.posl = section.posl;
            last.posr = section.posr;
        }
        last.nextIndex = numMarks;
    }
    At(numMarks) = section;
    PageOf(numMarks).updated = true;
    ++numMarks;
    // The quad that begins at the oldest section drops out of view, so its page has to be redrawn
    // as well. With 100 marks at most and 251 added, that is the quad from section 151.
    if (const int cutOff = numMarks < maxMarks ? -1 : At(numMarks - maxMarks).nextIndex; cutOff != -1)
        PageOf(cutOff).updated = true;
    return numMarks - 1;
}

void Skidmarks::SetCount(int value)
{
    // A changed count can shift what any page shows, so all are redrawn.
    if (std::exchange(numMarks, value) != value)
        for (const Handle<SkidmarksPage>& page : pages)
            page->updated = true;
}

void Skidmarks::OnUpdate()
{
    for (std::size_t i = 0; i < pages.size(); ++i)
        if (pages[i]->updated)
            Draw(int(i) * pageSize, *pages[i]);
}

void Skidmarks::Draw(int first, SkidmarksPage& page)
{
    std::vector<Vector3> vertices;
    std::vector<Color> colors;
    std::vector<Vector2> uvs;
    std::vector<std::uint32_t> triangles;
    for (int i = first; i < std::min({first + pageSize, maxMarks, numMarks}); ++i)
    {
        // With 100 marks at most and 250 added, place 30 shows section 230 and place 60 shows 160,
        // so the places together cover 150 to 249.
        const MarkSection& section = At(i + (numMarks - 1 - i) / maxMarks * maxMarks); // the latest one in this place
        // A strip's first section has nothing to connect to, and a quad whose start is too old is
        // left out. This limit has to match the one in AddSkidMark, or pages would miss a redraw.
        if (section.lastIndex == -1 || section.lastIndex <= numMarks - maxMarks)
            continue;
        const MarkSection& last = At(section.lastIndex);
        const auto corner = std::uint32_t(vertices.size());
        vertices.insert(vertices.end(), {last.posl, last.posr, section.posl, section.posr});
        // The colour is black, with the intensity as its alpha, so a mark fades smoothly between
        // two sections.
        const Color before{0, 0, 0, last.intensity}, now{0, 0, 0, section.intensity};
        colors.insert(colors.end(), {before, before, now, now});
        uvs.insert(uvs.end(), {{0, 0}, {1, 0}, {0, 1}, {1, 1}});
        triangles.insert(triangles.end(), {corner, corner + 2, corner + 1, corner + 2, corner + 3, corner + 1});
    }
    page.updated = false;
    page.Marks().SetVertices(vertices);
    page.Marks().SetTriangles(triangles);
    page.Marks().SetColors(colors);
    page.Marks().SetUv(uvs);
}
}
