#pragma once

#include "HttpRequest.h"
#include "engine/object/GameClock.h"
#include "engine/object/Routine.h"

#include <memory>

namespace engine
{
/// `co_await AnswerWithin(request, 10)` waits until the request is done or 10 real seconds have passed; 0 or less: no limit. A caller that
/// finds it unfinished should Cancel() it.
inline auto AnswerWithin(std::shared_ptr<HttpRequest> request, float seconds)
{
    return Until([request = std::move(request), seconds, begin = GameTime().RealNow()] {
        return request->IsDone() || (seconds > 0 && GameTime().RealNow() - begin >= seconds);
    });
}
}
