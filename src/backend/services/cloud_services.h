#pragma once

#include "backend/service.h"

// What the mobile back-end SDK keeps for the game: files, and one tree of JSON.

namespace backend {

class StorageService final : public Service {
public:
    explicit StorageService(const Site& site);

private:
    Reply Download(const Request& request);
    Reply Upload(const Request& request);
    Reply SetType(const Request& request);
    Json& FileOf(const Request& request);
};

class DatabaseService final : public Service {
public:
    explicit DatabaseService(const Site& site);

private:
    Reply Read(const Request& request);
    Reply Write(const Request& request);
};

struct PublishedBundle {
    std::string name;  // "dataset/master"
    int version = 0;
    std::string minAppVersion = "1.0.0";
    bool isTestVersion = false;
    std::string bytes;
};

// For Android: stores the file, then lists it in the catalogue. Throws when a service refuses.
void PublishBundle(Backend& servers, const PublishedBundle& bundle);

}  // namespace backend
