#pragma once

namespace Trevalo
{
/// What the GameStateRecorder tells those who record an object. Times are the game's, in seconds.
class IObjectStateRecorder
{
public:
    virtual ~IObjectStateRecorder() = default;

    virtual void InitObject(float bufferLengthSeconds) = 0; ///< it is registered: so much can be taken back
    virtual void Reset() = 0;                               ///< a level has loaded: what was before doesn't count
    virtual void RecordFrame(float time) = 0;               ///< after every frame of play in which it may have changed
    virtual bool Rests() const { return false; }            ///< nothing changes until it tells GameStateRecorder::Wake
    virtual void StartRewind(float time) = 0;               ///< at the end of what was played
    virtual void SetFrame(float time) = 0;                  ///< put the object back to then
    virtual void StopRewind(float time) = 0;                ///< play goes on from there: forget what came later
};
}
