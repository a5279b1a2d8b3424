/*
 * Records clicks as names with a delay, and plays them by finding the active Parts with that
 * layout and invoking the slot. One timer drives the playing: each click that falls due sets up
 * the one after it. Starting a recording stops the player, and starting the player ends the
 * recording, so the list doesn't change under a pending click.
 */
#include "tools/recorder/ClickRecorder.h"

#include "shell/MyApp.h"
#include "shell/PartBase.h"
#include "tools/recorder/TestMgr.h"

#include <QMetaProperty>

namespace {

bool isRecorded(const QString &layoutName, const QString &callbackName)
{
    // Clicks on the tools themselves stay out, or playing would operate the panel and the control.
    return !QStringList{"", "TestPanelLayer", "TestControlLayer"}.contains(layoutName)
           && !QStringList{"", "TestClick"}.contains(callbackName);
}

/// All that its layout can call: the Part, and the members that it shows as properties.
QObjectList withMembers(PartBase *part)
{
    // The Part comes first, so its own slot wins over one of the same name in a member.
    QObjectList objects{part};
    const QMetaObject *type = part->metaObject();
    for (int index = 0; index < type->propertyCount(); ++index) {
        const QMetaProperty property = type->property(index);
        if (property.metaType().flags().testFlag(QMetaType::PointerToQObject))
            objects << property.read(part).value<QObject *>();
    }
    objects.removeAll(nullptr);
    return objects;
}

/// False if there is no such slot, or it needs an argument.
bool callSlot(PartBase *part, const QString &name)
{
    for (QObject *object : withMembers(part)) {
        // The lookup is by exact signature, so the empty brackets match only what can be called
        // without arguments.
        const int index = object->metaObject()->indexOfMethod(qPrintable(name + "()"));
        if (index >= 0)
            return object->metaObject()->method(index).invoke(object);
    }
    return false;
}

} // namespace

void ClickRecorder::setRecordState(bool recording)
{
    if (!m_manager.isOpen())
        return;
    m_recording = recording;
    if (recording) {
        // Must come before the clearing: a pending click still refers to its position in the list.
        doEnd();
        m_records.clear();
    }
}

void ClickRecorder::doStartRecord(const QString &layoutName, const QString &callbackName)
{
    if (!m_recording || !isRecorded(layoutName, callbackName))
        return;
    const Milliseconds sinceLast = m_records.isEmpty() ? 0ms : Clock::now() - m_lastClick;
    // Whole seconds plus one: a click 2.7 seconds after the last gets a delay of 3 seconds, the
    // first one gets 1.
    m_records.append({layoutName, callbackName, 1s + std::chrono::floor<std::chrono::seconds>(sinceLast)});
    m_lastClick = Clock::now();
}

void ClickRecorder::doStart()
{
    doStopRecord();
    if (!m_records.isEmpty())
        await(0);
}

void ClickRecorder::await(qsizetype position)
{
    m_player.once(m_records[position].delay, [this, position] {
        const ClickRecord record = m_records[position];
        const qsizetype next = (position + 1) % m_records.size();
        // With three records, position 2 leads to 0, which goes on only in Endless mode. The next
        // click is set up before this one is played, so that a click which stops the player
        // cancels it too.
        if (next > 0 || m_manager.getPlayMode() == PlayMode::Endless)
            await(next);
        doCallback(record);
    });
}

void ClickRecorder::doCallback(const ClickRecord &record) const
{
    QList<QPointer<PartBase>> shown; // chosen first: the click may open another with that layout
    for (PartBase *part : m_manager.app().rootPart().findChildren<PartBase *>()) {
        if (part->view() && part->layoutName() == record.layoutName)
            shown << part;
    }
    for (const QPointer<PartBase> &part : std::as_const(shown)) {
        // Checked again for each, as the slot of an earlier Part may have closed this one.
        if (isOpen(part) && !callSlot(part, record.callbackName)) {
            qCWarning(lcTools, "please define test click event %s on view %s", qPrintable(record.callbackName),
                      qPrintable(record.layoutName));
        }
    }
}
