#pragma once

#include <QThread>
#include <functional>

/// Runs calls one after the other on a thread of its own, for a sound system that may not answer for half a minute.
/// `State`, a QObject, is all that they may use: it is made here and lives as long as the thread, which may be longer
/// than this object.
template <typename State>
class SoundThread {
public:
    using Call = std::function<void(State &)>;
    /// How long anybody waits for a call.
    static constexpr std::chrono::seconds patience{1};

    explicit SoundThread(const QString &name)
    {
        m_thread->setObjectName(name);
        m_state->moveToThread(m_thread);
        QObject::connect(m_thread, &QThread::finished, m_state, &QObject::deleteLater);
    }

    /// Ends the thread behind the calls that wait. If one of them hangs, it is left behind and runs no other.
    ~SoundThread()
    {
        if (m_thread->isRunning()) {
            QMetaObject::invokeMethod(m_state, [thread = m_thread] { thread->quit(); });
            if (!m_thread->wait(patience)) {
                m_thread->requestInterruption();
                return;
            }
        } else {
            delete m_state;
        }
        delete m_thread;
    }

    Q_DISABLE_COPY_MOVE(SoundThread)

    /// Calls wait until then.
    void start() { m_thread->start(); }

    void post(Call call)
    {
        QMetaObject::invokeMethod(m_state, [state = m_state, call = std::move(call)] {
            if (!QThread::currentThread()->isInterruptionRequested())
                call(*state);
        });
    }

    /// Only for members that are safe on any thread.
    const State &state() const { return *m_state; }

private:
    State *const m_state = new State;
    QThread *const m_thread = new QThread;
};
