#pragma once

#include "device/audio/SoundThread.h"
#include "device/sdl/Mixer.h"

#include <future>
#include <memory>
#include <mutex>

using SdlThread = SoundThread<Mixer>;

/// SDL wants to be started, opened and closed on one thread. It runs as long as anybody holds it.
inline std::shared_ptr<SdlThread> sdlThread()
{
    static std::mutex mutex;
    static std::weak_ptr<SdlThread> running;
    const std::lock_guard lock(mutex);
    std::shared_ptr<SdlThread> thread = running.lock();
    if (!thread) {
        running = thread = std::make_shared<SdlThread>("sdl");
        thread->start();
    }
    return thread;
}

/// A T that lives there, with the Mixer, and is steered from another thread.
template <typename T>
class OnSdlThread {
public:
    template <typename... Arguments>
    explicit OnSdlThread(Arguments... arguments)
    {
        m_thread->post([=, object = m_object](Mixer &mixer) { *object = std::make_unique<T>(mixer, arguments...); });
    }
    ~OnSdlThread()
    {
        m_thread->post([object = m_object](Mixer &) { object->reset(); });
    }
    Q_DISABLE_COPY_MOVE(OnSdlThread)

    template <typename Call>
    void post(Call call) const
    {
        m_thread->post([call = std::move(call), object = m_object](Mixer &) { call(**object); });
    }

    /// What the call gives. Without a sound server that answers it never comes.
    template <typename Call>
    auto ask(Call call) const
    {
        const auto answer = std::make_shared<std::promise<std::invoke_result_t<Call, T &>>>();
        post([call = std::move(call), answer](T &object) { answer->set_value(call(object)); });
        return answer->get_future();
    }

    /// The same for who can't wait long: then it gives nothing.
    template <typename Call>
    auto askInHaste(Call call) const
    {
        auto answer = ask(std::move(call));
        const bool hasCome = answer.wait_for(SdlThread::patience) == std::future_status::ready;
        return hasCome ? answer.get() : decltype(answer.get())();
    }

private:
    const std::shared_ptr<SdlThread> m_thread = sdlThread();
    const std::shared_ptr<std::unique_ptr<T>> m_object = std::make_shared<std::unique_ptr<T>>();
};
