/*
 * Holds a list of Parts to watch and the last report of each kind from them. All three report
 * methods go through note, which finds the entry by class name. The list is filled by
 * initAutoCheck, and reports that come before it are lost; failures and text then sum up what has
 * gathered.
 */
#include "tools/recorder/SelfCheck.h"

#include "model/texts/DataTable.h"
#include "shell/PartBase.h"

void SelfCheck::initAutoCheck()
{
    for (const char *pname : {"LoginPart", "NoticePart", "AdPart", "BroadcastPart", "HjLobbyPart", "AssetsUpdatePart"})
        addAutoCheck(pname);
}

void SelfCheck::addAutoCheck(const QString &pname, const QString &uiFile, const QString &click)
{
    m_checkpoints.append({.pname = pname, .uiFile = uiFile, .click = click});
}

void SelfCheck::onCheckPointAckNormal(const PartBase &part, const QString &tip)
{
    // The prefix keeps the text from being empty, so a normal report is noted even without a tip.
    note(part, &Checkpoint::warning, "normal:" + tip);
}

void SelfCheck::onCheckPointAckError(const PartBase &part, const QString &ackErr)
{
    note(part, &Checkpoint::ackErr, ackErr);
}

void SelfCheck::onCheckPointTimeoutError(const PartBase &part, const QString &timeoutErr)
{
    note(part, &Checkpoint::timeoutErr, timeoutErr);
}

int SelfCheck::failures() const
{
    // A Part with both errors counts once, and a warning doesn't count.
    return int(std::ranges::count_if(
        m_checkpoints, [](const Checkpoint &point) { return !point.ackErr.isEmpty() || !point.timeoutErr.isEmpty(); }));
}

QString SelfCheck::text() const
{
    DataTable list;
    double number = 0;
    for (const Checkpoint &point : m_checkpoints) {
        DataTable fields;
        fields.entries = {{"pname", point.pname},     {"uiFile", point.uiFile}, {"click", point.click},
                          {"warning", point.warning}, {"ackErr", point.ackErr}, {"timeoutErr", point.timeoutErr}};
        // The keys run from 1 and are doubles.
        list.entries[++number] = QVariant::fromValue(fields);
    }
    return Table2String(list);
}

void SelfCheck::note(const PartBase &part, QString Checkpoint::*field, const QString &text)
{
    for (Checkpoint &point : m_checkpoints) {
        // The class name must match exactly, so a derived class isn't taken for its base. An empty
        // text leaves the earlier report standing.
        if (point.pname == part.metaObject()->className() && !text.isEmpty())
            point.*field = text;
    }
}
