#pragma once

#include "screens/launch/ServerPicker.h"
#include "shell/PartBase.h"

/// The first screen of every run. It lets a developer pick the servers, asks for the language if none is known, then
/// has the network started.
class LaunchScreenPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(ServerPicker *picker MEMBER m_picker CONSTANT)

public:
    explicit LaunchScreenPart(PartBase *owner);

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void showIPPanel(bool bFlag);
    void startWith(const ServerList &list);
    void goStart(const QList<ServerEntry> &iplist = {});

    ServerPicker *m_picker;
};
