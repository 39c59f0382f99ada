/*
 * Checks that work and saving still succeed when no thread can be started. NoThreadLeft causes
 * that state for as long as it lives.
 */
#include "engine/data/Aside.h"

#include "engine/TestFolder.h"
#include "engine/data/PreferenceStore.h"

#include <gtest/gtest.h>

#include <pthread.h>

namespace engine
{
namespace
{
/// Makes starting a thread fail: its stack would need more memory than there are addresses.
class NoThreadLeft
{
public:
    // std::thread starts with the default attributes, so changing those is enough to make its
    // constructor throw.
    NoThreadLeft()
    {
        pthread_getattr_default_np(&before);
        pthread_attr_t greedy = before;
        pthread_attr_setstacksize(&greedy, std::size_t(1) << 60);
        pthread_setattr_default_np(&greedy);
    }
    ~NoThreadLeft() { pthread_setattr_default_np(&before); }

private:
    pthread_attr_t before;
};
}

TEST(Aside, WorkIsDoneAtOnceWhenTheSystemHasNoThreadLeft)
{
    const NoThreadLeft none;
    ASSERT_THROW(std::thread([] {}), std::system_error);
    const std::future<int> result = Aside([] { return 7; });
    // Ready without any waiting means the work ran before Aside() returned; a merely postponed
    // task would report deferred instead.
    EXPECT_EQ(result.wait_for(std::chrono::seconds(0)), std::future_status::ready);

    const TestFolder folder;
    for (int i = 1; i <= 2; ++i)
    {
        PreferenceStore store(folder / "preferences");
        // The first round finds no file and reads 0, the second reads the 1 saved by the first.
        EXPECT_EQ(store.Int("n"), i - 1);
        store.SetInt("n", i);
        EXPECT_TRUE(store.SaveAndWait());
    }
}
}
