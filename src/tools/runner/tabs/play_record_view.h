#pragma once

#include "tools/panel/form_view.h"

#include <string>

namespace tools {

// The tab on which a tester has the levels recorded that he plays by hand.
class PlayRecordView final : public FormView {
public:
    void OnClickStartRecord();
    void OnClickStopRecord();

private:
    void DrawControls(const Form& form) override;
    std::string Status() const;

    std::string sheetName;
    bool isNameMissing = false;
};

}  // namespace tools
