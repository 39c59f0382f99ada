#pragma once

namespace Trevalo
{
/// Callbacks from the GameStateRecorder to the recorder of an object. Times are game time in seconds.
class IObjectStateRecorder
{
public:
    virtual ~IObjectStateRecorder() = default;

    virtual void InitObject(float bufferLengthSeconds) = 0; ///< when registered, and when the length changes
    virtual void Reset() = 0;                               ///< a level has loaded: forget what came before
    virtual void RecordFrame(float time) = 0;               ///< after every frame of play, except while it rests
    virtual bool Rests() const { return false; }            ///< nothing to record until it calls GameStateRecorder::Wake
    virtual void StartRewind(float time) = 0;               ///< record the end of play
    virtual void SetFrame(float time) = 0;                  ///< restore the object's state at this time
    virtual void StopRewind(float time) = 0;                ///< play resumes from this time: forget what came later
};
}
