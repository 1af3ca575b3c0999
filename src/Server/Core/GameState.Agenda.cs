using System.Collections.Frozen;
using Microsoft.Data.Sqlite;

namespace QV.Server;

public sealed partial class GameState
{
    /// <summary>No act is planned further ahead. Those that are were planned while the machine's clock was wrong.</summary>
    private const long LongestDelay = 8 * 24 * 60 * 60;

    /// <summary>Acts can plan others that are due at once. The limit ends endless chains.</summary>
    private const int MostAtOnce = 100;

    /// <summary>Seconds until an act that has failed is tried again. A release may have mended it by then.</summary>
    private const int PauseAfterFailure = 60 * 60;

    /// <summary>
    /// If so many acts have failed in a request, all others wait too. Otherwise it could run for ever: a match that it draws has a new agenda each time.
    /// </summary>
    private const int MostFailures = 5;

    private static readonly FrozenDictionary<string, Act> Acts = (
        from type in DerivedTypes.Find(typeof(Act).Assembly, typeof(Act))
        select (Act)Activator.CreateInstance(type)!).ToFrozenDictionary(static act => act.Kind);

    /// <summary>Acts that have failed in this request. It runs again without them.</summary>
    internal IReadOnlySet<(string Owner, string Kind)> FailedActs { get; init; } = FrozenSet<(string, string)>.Empty;

    /// <summary>Plans an act in the agenda of a guild, player or other thing with an id.</summary>
    /// <param name="earliest">Seconds from now.</param>
    /// <returns>The plan, for further settings such as <see cref="PlannedAct.Text"/>.</returns>
    public PlannedAct Plan<T>(string owner, int earliest, int latest, string actor = "", string target = "") where T : Act, new() =>
        PlanAt<T>(owner, UnixSeconds + Random.Next(earliest, latest + 1), actor, target);

    /// <inheritdoc cref="Plan{T}"/>
    /// <param name="due">Unix seconds.</param>
    public PlannedAct PlanAt<T>(string owner, long due, string actor = "", string target = "") where T : Act, new()
    {
        var plan = new PlannedAct(new T().Kind, due) { Actor = actor, Target = target };
        Shared<Agenda>(owner).Acts.Add(plan);
        return plan;
    }

    /// <summary>Removes all such acts from an agenda.</summary>
    public void Cancel<T>(string owner) where T : Act, new()
    {
        var kind = new T().Kind;
        FindShared<Agenda>(owner)?.Acts.RemoveAll(act => act.Kind == kind);
    }

    /// <summary>Whether such an act is planned, by anybody and for anybody unless given.</summary>
    public bool IsPlanned<T>(string owner, string? actor = null, string? target = null) where T : Act, new()
    {
        var kind = new T().Kind;
        return FindShared<Agenda>(owner)?.Acts.Exists(act => act.Kind == kind && (actor is null || act.Actor == actor)
            && (target is null || act.Target == target)) == true;
    }

    /// <summary>Performs all acts that are due, in their order. Each is removed before, so that it happens once.</summary>
    public void PerformDue(string owner)
    {
        if (FindShared<Agenda>(owner) is not { } agenda) return;
        for (var count = 0; count < MostAtOnce && agenda.Acts.Where(IsDue).MinBy(static act => act.Due) is { } next; count++)
        {
            if (FailedActs.Count == MostFailures || FailedActs.Contains((owner, next.Kind)))
            {
                next.Due = UnixSeconds + PauseAfterFailure;
                continue;
            }
            agenda.Acts.Remove(next);
            next.Due = Math.Min(next.Due, UnixSeconds);
            if (!Acts.TryGetValue(next.Kind, out var act)) continue;
            try { act.Perform(next, owner, this); }
            catch (Exception error) when (error is not (FailedActException or DamagedRecordException or SqliteException))
            {
                throw new FailedActException(owner, next.Kind, error);
            }
        }
    }

    private bool IsDue(PlannedAct act) => act.Due <= UnixSeconds || act.Due > UnixSeconds + LongestDelay;
}
