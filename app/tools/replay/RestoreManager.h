#pragma once

#include "shell/PartBase.h"
#include "tools/replay/panel/PanelMemory.h"
#include "tools/replay/play/AutoDownload.h"
#include "tools/replay/play/RecordGamePart.h"
#include "tools/replay/play/RestoreGamePart.h"
#include "tools/replay/records/RecordFolders.h"
#include "tools/replay/records/RecordServer.h"

#include <QColor>

/// The tool that records tables and plays them again. It owns the members, holds the mode and the play list, and
/// follows the scenes.
class RestoreManager : public PartBase {
    Q_OBJECT

public:
    enum PartType { TYPE_RECORD = 1, TYPE_RESTORE };

    explicit RestoreManager(PartBase *root);

    const RecordFolders &folders() const { return m_folders; }
    RecordServer &server() { return m_server; }
    AutoDownload &autoDownload() { return m_autoDownload; }
    RestoreGamePart &replay() { return m_restorePart; }
    PanelMemory &panelMemory() { return m_panelMemory; }

    /// Refused while the other mode is at work.
    bool chooseRecordPart();
    bool chooseRestorePart();
    std::optional<PartType> getChoosePartType() const { return m_choosePartType; }
    bool isChooseRecordPart() const { return m_choosePartType == TYPE_RECORD; }
    bool isChooseRestorePart() const { return m_choosePartType == TYPE_RESTORE; }
    bool isRecordPartRunning() const { return isChooseRecordPart() && m_recordPart.isActivate(); }
    bool isRestorePartRunning() const;

    /// Plays one file or a list, once or looped.
    void restoreGame(bool isLocal, const std::optional<QString> &fileName, bool isCircle = false,
                     const std::optional<QStringList> &fileArray = {});
    void startAutoDownloadAndPlay(bool isGoOnPre, RecordDay day) { m_autoDownload.start(isGoOnPre, day); }
    void onScriptError() { m_restorePart.onScriptError(); }

    /// Without a name, the next file of the play list. It reports a failure itself.
    std::optional<TableRecord> getRecordData(bool isLocal, const std::optional<QString> &fileName);
    [[nodiscard]] bool saveRecordFile(const TableRecord &record);
    void clearDownloadDir();

    /// Unlike a toast, it doesn't take the place of the one before.
    void showLogs(const QString &text, const QColor &color = {});
    void errorPrint(const QString &text);

private:
    enum LoadError { EmptyList = 1, Missing, BadFormat };

    void onActivate() override;
    void onDeactivate() override;
    void onMessage(const Frame &frame);
    void onSceneEntered(PartBase *scene);
    std::optional<QString> takeListedName(bool isLocal);

    RecordFolders m_folders;
    RecordServer m_server;
    AutoDownload m_autoDownload{m_server};
    RecordGamePart m_recordPart{*this};
    RestoreGamePart m_restorePart{*this};
    PanelMemory m_panelMemory;
    QPointer<PartBase> m_recordingLabel;
    std::optional<PartType> m_choosePartType;
    std::optional<QStringList> m_fileNamesArray;
    qsizetype m_fileNamesIdx = 0; ///< of the name taken last, from 1
    int m_logsShown = 0;
};
