#pragma once
#include "kit/BaseLayer.h"
#include "stage/widgets/text_area.h"

// A new mail to the whole alliance, to one given player, or to players named by the writer.
class MailContentWrite : public BaseWidget {
public:
    explicit MailContentWrite(bool isSendToAlliance = false, std::string recvName = {});
    void setSuccessCallback(std::function<void()> callback) { sent_ = std::move(callback); }

private:
    void pickMembers();
    void send();
    void deliver(const Json& letter);

    bool toAlliance_;
    std::string recvName_;
    EditBox* recipients_;
    stage::TextArea* text_;
    std::function<void()> sent_;
};
