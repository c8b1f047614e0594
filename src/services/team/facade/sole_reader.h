#pragma once

#include "engine/core/tasks/task.h"

#include <functional>

namespace services::team {

// Reads what several ask for and the player may change meanwhile, one reading at a time. So an older answer
// never replaces a newer one, or what he has just done.
class SoleReader {
public:
    using TakeOver = std::function<void()>;
    // Asks, and gives what takes the answer over.
    using Read = std::function<engine::Task<TakeOver>()>;

    // While it is kept, nothing is read.
    class [[nodiscard]] Change {
    public:
        explicit Change(SoleReader& reader) : reader(reader) {
            ++reader.changes;
            reader.NoteNews();
        }
        Change(const Change&) = delete;
        Change& operator=(const Change&) = delete;
        ~Change() {
            --reader.changes;
            reader.NoteNews();
        }

    private:
        SoleReader& reader;
    };

    explicit SoleReader(Read read) : read(std::move(read)) {}

    // Ends when an answer has been taken over that was asked for after this call.
    engine::Task<> ReadAnew();
    // What is being read may be from before something that is known by now. It is read again.
    void NoteNews() { ++news; }
    // Rises with each change and answer.
    int News() const { return news; }

private:
    Read read;
    bool isReading = false;
    int asked = 0, answered = 0, changes = 0, news = 0;
};

}  // namespace services::team
