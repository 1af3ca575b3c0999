using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The heroes of one team in a row, with the leader in the middle. Free places can be pressed too.</summary>
public sealed class TeamHeroCardView : Component
{
    /// <summary>The slots of a team from left to right.</summary>
    public static readonly IReadOnlyList<int> Order = [4, 1, Team.LeaderIndex, 2, 3];

    private readonly List<HeroCard> _cards = [];

    /// <summary>One for each card, from left to right.</summary>
    [Set] public required List<TeamSlot> Slots { get; init; }

    /// <summary>The overlay on the leader's card.</summary>
    [Set] public required SceneObject LeaderBadge { get; init; }

    /// <summary>Covers the row of a locked team, and shows when it unlocks.</summary>
    [Set] public required Label LockedText { get; init; }

    /// <summary>The relics of the same team, where a page has them.</summary>
    [Set] public TeamRelicCardView? Relics { get; init; }

    /// <summary>Holds what belongs to the heroes, where a page can show the relics in their place.</summary>
    [Set] public SceneObject? HeroesRoot { get; init; }

    /// <summary>Gets the pressed hero, or null for an empty slot, and the slot's index.</summary>
    public event Action<string?, int>? CardPressed, CardLongPressed;

    /// <param name="lockedText">Null for a team of the player.</param>
    /// <param name="battle">The battle that the team is for, if any.</param>
    public void LoadWithTeam(Team team, Player player, string? lockedText = null, ISituationProvider? battle = null)
    {
        Recycle();
        LockedText.Object.Active = lockedText is not null;
        LockedText.Text = lockedText ?? "";
        LeaderBadge.Active = lockedText is null && team.GetLeaderHero(player.Heroes ?? []) is not null;
        foreach (var (place, slot) in Slots.Index())
        {
            var position = Order[place];
            var hero = lockedText is null ? team.GetHeroAt(position, player.Heroes ?? []) : null;
            slot.Show(lockedText is not null ? TeamSlot.State.Locked : hero is null ? TeamSlot.State.Free : TeamSlot.State.Taken);
            slot.SetupPresses(() => CardPressed?.Invoke(hero?.HeroId, position), () => CardLongPressed?.Invoke(hero?.HeroId, position));
            if (hero is null) continue;
            var card = ChromeManager.Instance.Cards.MediumCardForHero(hero, showScrim: battle.HasUsed(hero));
            card.Button.Enabled = false;
            slot.Hold(card.Object);
            _cards.Add(card);
        }
        if (Relics.Live() is not { } relics) return;
        if (lockedText is null) relics.LoadWithTeam(team, player, battle);
        else relics.DisableButtons(0);
    }

    /// <summary>The place of a slot of the team.</summary>
    public TeamSlot SlotAt(int position) => Slots[Order.Index().First(place => place.Item == position).Index];

    /// <summary>The slot of the hero with the most stars. Null for an empty team.</summary>
    public TeamSlot? BestSlot => Slots.Where(static slot => slot.Taken.Active).MaxBy(static slot => slot.Taken.GetBelow<HeroCard>()?.LastConfiguredHero?.ConfigHero.RarityId ?? 0);

    /// <summary>Returns the cards to their pools.</summary>
    public void Recycle()
    {
        foreach (var card in _cards)
            if (card.IsAlive()) card.Destroy();
        _cards.Clear();
    }

    protected override void OnDestroyed() => Recycle();
}
