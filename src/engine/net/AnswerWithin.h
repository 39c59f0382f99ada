#pragma once

#include "HttpRequest.h"
#include "engine/object/GameClock.h"
#include "engine/object/Routine.h"

#include <memory>

namespace engine
{
/// `co_await AnswerWithin(request, 10)`: until it is done or so many real seconds have passed; 0 or less: no limit. Who finds
/// it not done gives it up with Cancel().
inline auto AnswerWithin(std::shared_ptr<HttpRequest> request, float seconds)
{
    return Until([request = std::move(request), seconds, begin = GameTime().RealNow()] {
        return request->IsDone() || (seconds > 0 && GameTime().RealNow() - begin >= seconds);
    });
}
}
