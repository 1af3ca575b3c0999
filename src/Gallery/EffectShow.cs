using Vantorial.Engine;

namespace QV;

/// <summary>Plays effects by name between two objects. Each kind has its own pool.</summary>
public sealed class EffectShow : Component, IUpdate
{
    private static readonly Color[] Colors =
        [Color.Parse("#ff9a3c"), Color.Parse("#6fd8ff"), Color.Parse("#a5e04a"), Color.Parse("#ffd84a"), Color.Parse("#c98bff")];

    private readonly Dictionary<string, ObjectPool> _pools = [];
    private int _played;
    private (int Out, int Resting) _told = (-1, -1);

    /// <summary>The parent of the effect templates.</summary>
    [Set] public string Folder { get; set; } = "effects";

    [Set] public required Transform From { get; set; }
    [Set] public required Transform To { get; set; }

    /// <summary>Shows how many effects are active and how many are pooled.</summary>
    [Set] public required Label Count { get; set; }

    public IReadOnlyDictionary<string, ObjectPool> Pools => _pools;

    public void Play(string effect)
    {
        if (!_pools.TryGetValue(effect, out var pool)) _pools[effect] = pool = ObjectPool.Of($"{Folder}/{effect}", Object);
        var played = pool.SpawnObject();
        played.Transform.Position = To.Position;
        foreach (var traveller in played.GetAllBelow<IPointToPoint>(inactiveToo: true)) traveller.SetStartEnd(From.Position, To.Position);
        played.SendDown("SetColor", Colors[_played++ % Colors.Length]);
        if (!played.TryGet<Machine>(out var machine)) return;
        machine.SetMachineVar("target", To.Object);
        machine.SetMachineVar("damage", World.Random.Next(100, 5000));
        StartRoutine(this.DispatchBridgedEvent(machine, "Attack"));
    }

    public void Update()
    {
        var now = (Out: _pools.Values.Sum(pool => pool.AliveObjects.Count), Resting: _pools.Values.Sum(pool => pool.PooledObjects.Count));
        if (now == _told) return;
        _told = now;
        Count.Text = $"{now.Out} at work, {now.Resting} at rest";
    }
}
