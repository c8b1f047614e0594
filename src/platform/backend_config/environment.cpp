#include "platform/backend_config/environment.h"

namespace platform {

std::string EnvironmentsString::From(Environment environment) {
    switch (environment) {
        case Environment::Staging:
            return "staging";
        case Environment::Production:
            return "production";
        case Environment::Development:
            return "dev";
    }
    return "";
}

Environment EnvironmentsString::ToEnv(std::string_view name) {
    for (const Environment environment : {Environment::Production, Environment::Development}) {
        if (name == From(environment)) return environment;
    }
    return Environment::Staging;
}

}  // namespace platform
