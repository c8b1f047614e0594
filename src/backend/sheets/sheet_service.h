#pragma once

#include "backend/service.h"
#include "engine/core/temporary_folder.h"

namespace backend {

// The spreadsheet web app. A sheet is a CSV file that a designer may open, change and rename; its name and
// its document's are percent-encoded, so that neither can lead anywhere else. Colours are kept in the state.
class SheetService final : public Service {
public:
    static constexpr const char* name = "sheets";

    explicit SheetService(const Site& site);

    std::filesystem::path FileOf(std::string_view sheetId, std::string_view sheetName) const;

private:
    Reply Obey(const Request& request);
    std::string ValueFor(const std::string& order, const Request& request);

    std::optional<engine::TemporaryFolder> passingFolder;
    std::filesystem::path folder;
};

}  // namespace backend
