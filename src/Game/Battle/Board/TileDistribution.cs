using System.Globalization;
using QV.Config;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>A skill's change to the frequency of an affinity. Negative values make it rarer.</summary>
public sealed class TileDropModifier(IBoardEffectSource owner, AffinityID affinity, float multiplier, int gemLimit = TileDropModifier.NoLimit)
{
    public const int NoLimit = -1;

    public IBoardEffectSource Owner { get; } = owner;
    public AffinityID Affinity { get; } = affinity;
    public float Multiplier { get; } = multiplier;

    /// <summary>The remaining number of gems that it can affect.</summary>
    public int GemLimit { get; internal set; } = gemLimit;
}

/// <summary>Draws the affinities of new gems by weight, so that each gets its share of a draw.</summary>
public sealed class TileDistribution
{
    private readonly Random _random;
    private readonly OrderedDictionary<AffinityID, float> _modified = [];
    private readonly OrderedDictionary<AffinityID, int> _history = [];
    private readonly List<AffinityID> _keys = [];
    private readonly List<TileDropModifier> _mods = [];
    private List<AffinityID> _keysAscending = [];
    private bool _modsDirty = true;

    public OrderedDictionary<AffinityID, float> Distribution { get; } = [];
    public IReadOnlyDictionary<AffinityID, int> History => _history;
    public float ValueSum { get; private set; }

    /// <param name="weights">Affinities without an entry are never drawn.</param>
    public TileDistribution(IEnumerable<KeyValuePair<AffinityID, float>> weights, Random random)
    {
        _random = random;
        foreach (var (affinity, weight) in weights)
        {
            Distribution[affinity] = weight;
            _history[affinity] = 0;
        }
        _keys.AddRange(Distribution.Keys);
        Refresh();
    }

    /// <summary>The number at index n is the weight of the affinity with the value n + 1.</summary>
    public static TileDistribution FromPercentages(IEnumerable<double> percentages, Random random) =>
        new(percentages.Select((weight, i) => KeyValuePair.Create((AffinityID)(i + 1), (float)weight)), random);

    public void AddModifier(TileDropModifier modifier)
    {
        _mods.Add(modifier);
        _modsDirty = true;
    }

    public void AddHistory(AffinityID which)
    {
        _history[which] = _history.GetValueOrDefault(which) + 1;
        foreach (var mod in _mods)
            if (mod.Affinity == which && mod.GemLimit > 0) mod.GemLimit--;
    }

    /// <summary>Draws n affinities. Each gets the whole part of its share; the rest is random.</summary>
    public List<AffinityID> NextNAffinities(int n)
    {
        Refresh();
        _keys.Shuffle(_random);
        var drawn = new List<AffinityID>(n);
        var (cumulative, previousTarget, last) = (0f, 0, AffinityID.Any);
        foreach (var key in _keys)
        {
            var weight = _modified[key];
            if (weight <= 0) continue;
            cumulative += weight;
            var target = (int)MathF.Floor(cumulative / ValueSum * n);
            if (target == previousTarget && drawn.Count <= target)
            {
                if (drawn.Count < n && _random.NextSingle() * ValueSum <= weight) Take(key);
            }
            else
            {
                while (drawn.Count < target) Take(key);
                previousTarget = target;
            }
            last = key;
        }
        while (drawn.Count < n && last != AffinityID.Any) Take(last);
        return drawn;

        void Take(AffinityID key)
        {
            drawn.Add(key);
            AddHistory(key);
        }
    }

    /// <summary>Draws one affinity, without counting it.</summary>
    public AffinityID NextAffinity()
    {
        Refresh();
        var chance = _random.NextSingle() * ValueSum;
        _keys.Shuffle(_random);
        var (sum, last) = (0f, AffinityID.Any);
        foreach (var key in _keys)
        {
            if (_modified[key] <= 0) continue;
            sum += _modified[key];
            if (chance <= sum) return key;
            last = key;
        }
        return last;
    }

    /// <summary>The next likelier one; after the likeliest comes the least likely.</summary>
    public AffinityID NextHigherProbableAffinity(AffinityID affinity)
    {
        var possible = _keysAscending.Where(key => _modified[key] > 0).ToList();
        return possible.Count == 0 ? AffinityID.Any : possible[(possible.IndexOf(affinity) + 1) % possible.Count];
    }

    /// <summary>Logs how far these gems, and all gems since the start, differ from the weights.</summary>
    public void DebugTilesAgainstDistribution(List<AffinityID> affinities)
    {
        var (log, total) = (World.Current.Log, _history.Values.Sum());
        log.Info("Verify TileDistribution: " + Compare(Distribution.Where(static entry => entry.Value > 0).Select(static entry => entry.Key),
            affinity => affinities.Count(other => other == affinity), share => MathF.Ceiling(share * affinities.Count)));
        log.Info("Total TileDistribution: " + Compare(_history.Where(static entry => entry.Value > 0).Select(static entry => entry.Key),
            affinity => _history[affinity], share => MathF.Round(share * total)));

        string Compare(IEnumerable<AffinityID> compared, Func<AffinityID, int> countOf, Func<float, float> expected) =>
            string.Concat(compared.Select(affinity =>
            {
                var (share, count) = (Distribution[affinity] / ValueSum, countOf(affinity));
                return string.Create(CultureInfo.InvariantCulture,
                    $"{$"{ConfigManager.Data.Affinities[affinity].Display}"[0]}{share * 100}%:{count}({count - expected(share)}) ");
            }));
    }

    public override string ToString() =>
        $"[TileDistribution: {string.Concat(_modified.Values.Select(weight => string.Create(CultureInfo.InvariantCulture, $"{weight * 100 / ValueSum}% ")))}]";

    /// <summary>Removes modifiers that are used up or whose skill has ended, and updates the weights if necessary.</summary>
    private void Refresh()
    {
        _modsDirty |= _mods.RemoveAll(mod => !mod.Owner.Activated || mod.GemLimit == 0) > 0;
        if (!_modsDirty) return;
        ValueSum = 0;
        foreach (var (affinity, weight) in Distribution)
        {
            var (less, more) = (1f, 1f);
            foreach (var mod in _mods)
            {
                if (mod.Affinity != affinity) continue;
                if (mod.Multiplier < 0) less *= Math.Clamp(mod.Multiplier + 1, 0, 1);
                else more += mod.Multiplier;
            }
            ValueSum += _modified[affinity] = more * less * weight;
        }
        // Skills can't remove all affinities, since the board has to be filled.
        if (ValueSum <= 0)
            foreach (var (affinity, weight) in Distribution) ValueSum += _modified[affinity] = weight;
        _keysAscending = [.. Distribution.Keys.OrderBy(key => _modified[key])];
        _modsDirty = false;
    }
}
