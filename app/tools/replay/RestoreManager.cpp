/*
 * Switches the tool between recording and replaying and connects both to the client's network
 * frames, scene changes and script errors. Frames go to the recorder in record mode, while
 * restoreGame() starts a replay, for which getRecordData() finds and parses the file. The play
 * list and its index are shared by these two: restoreGame() sets them and takeListedName() walks
 * through them. Scene changes also decide which labels and tools are placed on the new scene.
 */
#include "tools/replay/RestoreManager.h"

#include "model/account/GameUser.h"
#include "model/setup/Deployment.h"
#include "net/SocketManager.h"
#include "shell/MyApp.h"
#include "tools/replay/OpenOwn.h"
#include "tools/replay/panel/LobbyToolsPart.h"
#include "tools/replay/panel/ToolLabelPart.h"
#include "tools/replay/records/RecordFile.h"
#include "tools/replay/records/RestoreLog.h"

RestoreManager::RestoreManager(PartBase *root)
    : PartBase(root), m_folders(app().dataFolder()), m_server(app().http(), app().deployment().recordServer, m_folders)
{
}

bool RestoreManager::chooseRecordPart()
{
    if (!isRestorePartRunning())
        m_choosePartType = TYPE_RECORD;
    // Tells which mode holds now, not whether it changed: choosing the record mode twice gives
    // true both times, and a refusal leaves the old mode in place.
    return isChooseRecordPart();
}

bool RestoreManager::chooseRestorePart()
{
    if (!isRecordPartRunning())
        m_choosePartType = TYPE_RESTORE;
    return isChooseRestorePart();
}

bool RestoreManager::isRestorePartRunning() const
{
    // One of the three is enough, so the mode also stays locked while an automatic run has no
    // replay active.
    return isChooseRestorePart()
           && (m_restorePart.isActivate() || m_restorePart.isAutoPlaying() || m_autoDownload.isAutoDownloadAndPlay());
}

void RestoreManager::restoreGame(bool isLocal, const std::optional<QString> &fileName, bool isCircle,
                                 const std::optional<QStringList> &fileArray)
{
    if (!isChooseRestorePart() || m_restorePart.isActivate())
        return;
    // A loop without a list empties m_fileNamesArray, and takeListedName() then fills it from the
    // folder. A plain single play leaves the list and the index as they were.
    if (isCircle || fileArray) {
        m_fileNamesArray = fileArray;
        m_fileNamesIdx = 0;
        m_restorePart.autoPlay(isCircle, fileArray);
    } else {
        m_restorePart.stopAutoPlay();
    }
    m_restorePart.activate(isLocal, fileName);
}

std::optional<TableRecord> RestoreManager::getRecordData(bool isLocal, const std::optional<QString> &fileName)
{
    const std::optional<QString> name = fileName ? fileName : takeListedName(isLocal);
    // Each failure ends here. A file asked for by name is reported to the tester as a tip, one
    // from the play list only in the log, so that an unattended run isn't covered with tips. The
    // automatic download is told in both cases, with an empty name if the list had none.
    const auto fail = [&](LoadError error) {
        if (fileName) {
            showTips(text(error == Missing ? "test_record_missing" : "test_record_broken")
                     + RecordFolders::relativeName(isLocal, *fileName));
        } else {
            errorPrint(QString("getRecordData file error. type:%1, isLocal:%2, useFile:%3")
                           .arg(QString::number(error), isLocal ? "true" : "false", name.value_or("")));
        }
        m_autoDownload.restoreEnd(name.value_or(""), AutoDownload::Outcome::Failed);
        return std::nullopt;
    };

    if (!name)
        return fail(EmptyList);
    const std::optional<QByteArray> content = m_folders.read(isLocal, *name);
    if (!content)
        return fail(Missing);
    std::optional<TableRecord> record = RecordFile::read(*content);
    if (!record)
        return fail(BadFormat);
    // The name the file was loaded under replaces whatever the parsed record holds.
    record->file_name = *name;
    return record;
}

bool RestoreManager::saveRecordFile(const TableRecord &record)
{
    qCInfo(lcRestore) << "saveRecordFile=====>>>> msg_len=>" << record.msg_array.size();
    return m_folders.write(true, RecordFile::nameOf(record), RecordFile::parseTable(record).join());
}

void RestoreManager::clearDownloadDir()
{
    m_folders.removeDownloads();
    m_autoDownload.cleanPreAutoRecord();
}

void RestoreManager::showLogs(const QString &text, const QColor &color)
{
    qCInfo(lcRestore) << "[RestoreManager] showLogs" << text;
    // The label is given the number of those still shown, so the third in a row gets 2. The count
    // rises only if the label did open, and falls when it closes.
    if (const PartBase *label = openOwn<ToolLabelPart>(this, ToolLabelPart::Passing, text, color, m_logsShown)) {
        ++m_logsShown;
        connect(label, &PartBase::deactivated, whileActive(), [this] { --m_logsShown; });
    }
}

void RestoreManager::errorPrint(const QString &text)
{
    qCCritical(lcRestore).noquote().nospace() << "[RestoreManager] ERROR!" << text;
}

void RestoreManager::onActivate()
{
    connect(&app().getNetManager(), &SocketManager::frameReceived, whileActive(),
            [this](const Frame &frame) { onMessage(frame); });
    connect(&app(), &MyApp::sceneEntered, whileActive(), [this](PartBase *scene) { onSceneEntered(scene); });
    // An error may come in the middle of a binding: the play halts at once, the screen changes afterwards.
    connect(&app(), &MyApp::scriptError, whileActive(), [this] {
        m_restorePart.pausePlay();
        QMetaObject::invokeMethod(
            whileActive(), [this] { onScriptError(); }, Qt::QueuedConnection);
    });
}

void RestoreManager::onDeactivate()
{
    m_restorePart.stopPlay();
    m_recordPart.deactivate();
}

void RestoreManager::onMessage(const Frame &frame)
{
    if (isChooseRecordPart())
        m_recordPart.onMessage(frame);
    // Tested after the frame was passed on, so that a recording which ended with this very frame
    // loses its label at once.
    if (m_recordingLabel && !isRecordPartRunning())
        m_recordingLabel->deactivate();
}

void RestoreManager::onSceneEntered(PartBase *scene)
{
    m_restorePart.onSceneEntered();
    if (app().getGameUser().uid() == 0) // he has logged out
        m_recordPart.deactivate();
    // The tools and the label are owned by the scene they are opened on, so each visit of a lobby
    // or table gets new ones. The label appears only if the recording is already running when the
    // table is entered.
    if (scene->getPartId() == "PlatformLobbyPart")
        openOwn<LobbyToolsPart>(scene, *this);
    else if (scene->getPartId() == "TablePart" && isRecordPartRunning())
        m_recordingLabel = openOwn<ToolLabelPart>(scene, ToolLabelPart::Heading, text("test_record_running"));
}

std::optional<QString> RestoreManager::takeListedName(bool isLocal)
{
    // The folder is read once and the names are kept, so files that arrive later aren't played
    // until restoreGame() resets the list.
    if (!m_fileNamesArray)
        m_fileNamesArray = m_folders.getFileNamesAtDir(isLocal);
    if (m_fileNamesArray->isEmpty())
        return {};
    // Wraps around: with three names the index goes 0, 1, 2, 3, 1, and the name taken is the one
    // at index - 1. The test for an empty list must come first, as the modulo would divide by
    // zero.
    m_fileNamesIdx = m_fileNamesIdx % m_fileNamesArray->size() + 1;
    return m_fileNamesArray->at(m_fileNamesIdx - 1);
}
