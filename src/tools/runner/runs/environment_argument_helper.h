#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>

namespace tools {

// By their names in small letters.
using EnvironmentArguments = std::map<std::string, std::string>;

// What a test harness may ask for in place of the game.
class IEnvironmentArgumentHandler {
public:
    virtual ~IEnvironmentArgumentHandler() = default;

    virtual bool IsValidArgument(const EnvironmentArguments& arguments) const = 0;
    virtual void Activate(const EnvironmentArguments& arguments) = 0;
};

class LevelEditorEnvironmentArgumentHandler : public IEnvironmentArgumentHandler {
public:
    static bool IsAskedFor(const EnvironmentArguments& arguments) {
        return arguments.contains("leveleditor");
    }
    bool IsValidArgument(const EnvironmentArguments& arguments) const final { return IsAskedFor(arguments); }
};

class MLAgentEnvironmentArgumentHandler : public IEnvironmentArgumentHandler {
public:
    bool IsValidArgument(const EnvironmentArguments& arguments) const final {
        return arguments.contains("mlagent");
    }
};

// The launch arguments of the form name=value, and who takes the run over for them.
class EnvironmentArgumentHelper {
public:
    static EnvironmentArguments ParseArguments(std::span<const std::string> arguments);
    static void StartApplication(std::span<const std::string> arguments);
    // In place of those of the launch; only in the editor.
    static void SetEditorDebugArgument(std::span<const std::string> arguments);

    static void AddHandler(std::shared_ptr<IEnvironmentArgumentHandler> handler);
    static bool HasValidHandler();
    // All that accept the arguments.
    static void ActivateHandler();
};

}  // namespace tools
