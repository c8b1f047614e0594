#pragma once

namespace game {

// Holds a flag up for as long as it lives, so that a flow that is ended halfway leaves none behind.
class [[nodiscard]] RaisedFlag {
public:
    explicit RaisedFlag(bool& flag) : flag(flag) { flag = true; }
    RaisedFlag(const RaisedFlag&) = delete;
    RaisedFlag& operator=(const RaisedFlag&) = delete;
    ~RaisedFlag() { flag = false; }

private:
    bool& flag;
};

}  // namespace game
