#include "services/team/facade/sole_reader.h"

#include "engine/core/frame_loop.h"
#include "engine/core/scope_guards.h"

namespace services::team {

engine::Task<> SoleReader::ReadAnew() {
    const int mine = ++asked;
    while (answered < mine) {
        co_await engine::WaitUntil([this] { return !isReading && changes == 0; });
        // One reading answers all who have asked before it began.
        if (answered >= mine) break;
        const engine::RaisedFlag reading(isReading);
        const int upTo = asked, newsBefore = news;
        const TakeOver takeOver = co_await read();
        if (news != newsBefore) continue;
        NoteNews();
        answered = upTo;
        takeOver();
    }
}

}  // namespace services::team
