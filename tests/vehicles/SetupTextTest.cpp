/*
 * Reads and writes values in a car's setup text, which has sections, keys and # comments. The text
 * itself is the only storage: each save edits it and each load searches it again.
 */
#include "vehicles/SetupText.h"

#include <gtest/gtest.h>

using namespace Trevalo;

TEST(SetupText, FindsValuesByKeyAndSection)
{
    const SetupText setup{"[body]\nweight=1200 # kg\n#drag=1\n# angularDrag=2\n#  inertiaFactor=3\n\n"
                          "[transmission]\ngear-ratio-10=0.5\ngear-ratio-1=2.5\r\nABSThreshold=1\n\n[other]\nABS=True\nlost\n"};
    struct Case
    {
        const char *key, *section, *value;
    };
    // Whole keys must match, so gear-ratio-1 passes over gear-ratio-10. The search begins at the
    // section and runs on past the next heading, which is why ABS is found from transmission, but
    // never goes back, so weight isn't found from other.
    for (const Case& c : {Case{"weight", "body", "1200 "},
                          {"drag", "body", ""},
                          {"angularDrag", "body", ""},
                          {"inertiaFactor", "body", "3"},
                          {"gear-ratio-1", "transmission", "2.5\r"},
                          {"ABS", "transmission", "True"},
                          {"ABS", "none", ""},
                          {"weight", "other", ""},
                          {"lost", "other", "e\nlost"}})
        EXPECT_EQ(setup.LoadValue(c.key, c.section), c.value) << c.key << " of " << c.section;
}

TEST(SetupText, WritesValuesInPlace)
{
    SetupText setup;
    setup.SaveValue("weight", "900", "body");
    EXPECT_EQ(setup.text, "[body]\nweight=900");
    setup.SaveValue("maxRPM", "6000", "engine");
    setup.SaveValue("drag", "0.1", "body");
    EXPECT_EQ(setup.text, "[body]\nweight=900\ndrag=0.1\n\n[engine]\nmaxRPM=6000");
    setup.SaveValue("weight", "1000.5", "body");
    EXPECT_EQ(setup.LoadValue("weight", "body"), "1000.5");

    SetupText narrow{"[a]\nx=1 # why\n[b]\nx=2"};
    narrow.SaveValue("x", "3", "a");
    narrow.SaveValue("y", "4", "a");
    // The new value replaces all up to the #, the space included. A new key goes to the end of its
    // own section, and x in [b] stays as it was.
    EXPECT_EQ(narrow.text, "[a]\nx=3# why\ny=4\n[b]\nx=2");
}
