using System.Collections;
using System.Collections.Concurrent;
using Vantorial.Engine;

namespace Quorvik.Ostrim;

/// <summary>Does on the main thread what the reducers want.</summary>
internal sealed class EffectManager(Core core, Configuration configuration) : Component, IUpdate
{
    private readonly ConcurrentQueue<(ICommand Command, int Session)> _commands = new();
    private ClientErrorSubscriber? _errors;
    private volatile int _session;

    /// <summary>Queues commands for the next frame. Thread-safe.</summary>
    /// <param name="session">See <see cref="State.Session"/>.</param>
    public void Run(IReadOnlyList<ICommand> commands, int session)
    {
        _session = session;
        foreach (var command in commands) _commands.Enqueue((command, session));
    }

    void IUpdate.Update()
    {
        for (var count = _commands.Count; count > 0 && _commands.TryDequeue(out var queued); count--)
            try { Run(queued.Command, queued.Session); }
            catch (Exception error) { core.Log.Error("Error executing action on main thread: {0}", $"{error}"); }
    }

    protected override void OnCreated()
    {
        _errors = new(World, error => core.Dispatch(new SubmitCustomEventAction(error)));
        World.Screen.MinimizedChanged += SetPaused;
    }

    protected override void OnDestroyed()
    {
        World.Screen.MinimizedChanged -= SetPaused;
        _errors?.Dispose();
        core.Dispose();
    }

    private void SetPaused(bool isPaused) => core.Dispatch(new AppPausedAction(isPaused));

    private void Run(ICommand command, int session)
    {
        core.Log.Debug("RunCommand: {0}", command);
        switch (command)
        {
            case DelayCommand { Milliseconds: 0, Action: var action }: core.Dispatch(action); break;
            case DelayCommand delay: StartRoutine(Delay(delay, session)); break;
            case HttpCommand http: StartRoutine(new HttpEffector(http, session, configuration, core).Run()); break;
            case DeferredDeepLinkCallbackCommand { DeepLinkUrl: var link }: configuration.DeferredDeepLinkCallback?.Invoke(link); break;
            case TestBucketsReceivedCallbackCommand { TestBuckets: var buckets }: configuration.TestBucketsCallback?.Invoke(buckets); break;
        }
    }

    private IEnumerator Delay(DelayCommand delay, int session)
    {
        yield return Wait.Real(delay.Milliseconds / 1000d);
        if (session == _session) core.Dispatch(delay.Action);
    }
}
