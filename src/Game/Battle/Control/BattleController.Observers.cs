using System.Collections;
using Vantorial.Engine;

namespace QV;

public sealed partial class BattleController
{
    private readonly List<IBattleControllerObserver> _observers = [];

    /// <summary>Observers are notified in the order in which they were added.</summary>
    public void AddObserver(IBattleControllerObserver observer)
    {
        ArgumentNullException.ThrowIfNull(observer);
        if (!_observers.Contains(observer)) _observers.Add(observer);
    }

    /// <summary>The first component of this type on the object of an observer.</summary>
    public T? GetControllerObserverComponent<T>() where T : class =>
        _observers.OfType<Component>().Where(observer => observer.IsAlive()).Select(observer => observer.Get<T>())
            .FirstOrDefault(component => component is not null);

    /// <summary>
    /// Notifies all observers, then waits until the last of them has finished. It ends in its first step if there is
    /// nothing to wait for. Errors of observers are logged, and the battle continues.
    /// </summary>
    public IEnumerator NotifyObservers(Func<IBattleControllerObserver, IEnumerator?> tell)
    {
        List<Routine>? running = null;
        for (var i = 0; i < _observers.Count; i++)
        {
            // Observers that were destroyed with their screen never finish.
            if (_observers[i] is Component component && !component.IsAlive()) continue;
            try
            {
                if (tell(_observers[i]) is { } steps && StartRoutineFast(steps) is { } routine) (running ??= []).Add(routine.SuppressErrorReport());
            }
            catch (Exception error) { World.Log.Error($"{_observers[i].GetType().Name}: {error}"); }
        }
        if (running is null) yield break;
        foreach (var routine in running)
        {
            yield return routine.Outcome;
            if (routine.Error is { } error) World.Log.Error($"{nameof(BattleController)}: an observer failed: {error}");
        }
    }

    /// <summary>Notifies all observers without waiting.</summary>
    public void InvokeObservers(Action<IBattleControllerObserver> tell)
    {
        foreach (var observer in _observers) tell(observer);
    }

    private IEnumerator NotifyObserversWithCallback(Action callback, Func<IBattleControllerObserver, IEnumerator?> tell)
    {
        yield return NotifyObservers(tell);
        callback();
    }

    internal IEnumerator NotifyObserversWithRoutineCallback(Func<IEnumerator> callback, Func<IBattleControllerObserver, IEnumerator?> tell)
    {
        yield return NotifyObservers(tell);
        yield return callback();
    }

    /// <summary>Stops waiting when the player skips to the end; the observers' routines keep running.</summary>
    public IEnumerator NotifyObserversSkippable(Func<IBattleControllerObserver, IEnumerator?> tell)
    {
        var done = false;
        StartRoutineFast(NotifyObserversWithCallback(() => done = true, tell));
        while (!done && !IsSkippingToEnd) yield return null;
    }
}
