#pragma once

#include <string>
#include <string_view>
#include <vector>

// The fast targets: bytes as they come, into what reads them first.
namespace fuzz {

// The input's checksum is put right, or it would never get past it.
void ReadBundle(std::string_view bytes);
std::vector<std::string> BundleSeeds();

void ReadGzip(std::string_view bytes);
std::vector<std::string> GzipSeeds();

void ReadJson(std::string_view text);
std::vector<std::string> JsonSeeds();

// A damaged file must be kept, and what was read of it must outlast a restart.
void ReadPreferences(std::string_view text);
std::vector<std::string> PreferencesSeeds();

void ReadSaveFile(std::string_view bytes);
std::vector<std::string> SaveFileSeeds();

// Each line is the body of one answer to a Socket.IO client's polling.
void ReadPollingBodies(std::string_view lines);
std::vector<std::string> PollingSeeds();

// Dates, versions, addresses, forms and a time server's packet.
void ReadShortText(std::string_view text);
std::vector<std::string> ShortTextSeeds();

}  // namespace fuzz
