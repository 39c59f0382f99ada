#pragma once

/// So far there is no start-up that could have finished.
struct ApplicationInitialization
{
    static bool IsInitialized() { return false; }
};
