using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the player whose heroes are fought one after another, and which of them have fallen.</summary>
public sealed class OpponentHud : Component, IUpdate
{
    private readonly List<(OpponentPortrait Portrait, Hero Hero, bool WasKilled)> _heroes = [];
    private Battle? _battle;
    private int _fallen = -1;

    [Set] public required Label PlayerName { get; init; }
    [Set] public required Label GuildTag { get; init; }

    /// <summary>The number of fallen heroes, and of all.</summary>
    [Set] public required Label Count { get; init; }

    /// <summary>One for each hero that an opponent can have.</summary>
    [Set] public required OpponentPortrait[] Portraits { get; init; }

    /// <param name="guildTag">Empty for none.</param>
    /// <param name="wasKilled">The heroes that had fallen before this battle. They have no wave.</param>
    public void Setup(Battle battle, string name, string guildTag, IReadOnlyList<Hero> heroes, IReadOnlyList<bool> wasKilled)
    {
        (_battle, _fallen) = (battle, -1);
        (PlayerName.Text, GuildTag.Text) = (name, guildTag == "" ? "" : $"[{guildTag}]");
        _heroes.Clear();
        for (var i = 0; i < Portraits.Length; i++)
        {
            Portraits[i].Object.Active = i < heroes.Count;
            if (i < heroes.Count) _heroes.Add((Portraits[i], heroes[i], wasKilled.ElementAtOrDefault(i)));
        }
        Update();
    }

    public void Update()
    {
        if (_battle is null) return;
        var fallen = _battle.Waves.Count(static wave => wave.Enemies.TrueForAll(static enemy => enemy.CurrentHealthPoints <= 0));
        if (fallen == _fallen) return;
        _fallen = fallen;
        var total = 0;
        foreach (var (portrait, hero, wasKilled) in _heroes)
        {
            // The others come in this order, one in each wave.
            var isKilled = wasKilled || fallen-- > 0;
            if (isKilled) total++;
            portrait.Setup(hero, isKilled, wasKilled);
        }
        Count.Text = $"{total}/{_heroes.Count}";
    }
}
