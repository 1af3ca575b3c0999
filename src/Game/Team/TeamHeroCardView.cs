using System.Numerics;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The heroes of one team in a row, with the leader in the middle. The player's own free slots can be pressed too.</summary>
public sealed class TeamHeroCardView : Component
{
    private const string NoHero = "nohero";

    /// <summary>How far cards come up when the row appears, in units, and the seconds until the next pair follows.</summary>
    private const float StepHeight = 16, StepSeconds = 0.2f, StepDelay = 0.05f;

    /// <summary>The slots of a team from left to right.</summary>
    public static readonly IReadOnlyList<int> Order = [4, 1, Team.LeaderIndex, 2, 3];

    private readonly List<HeroCard> _heroCards = [];

    /// <summary>One for each hero of the team, from left to right. Another one shows the borrowed hero of an ally.</summary>
    [Set] public required List<TeamSlot> Slots { get; init; }

    /// <summary>Replaces the medium card. Its outermost object has a <see cref="HeroCard"/>.</summary>
    [Set] public ObjectTemplate? HeroCardOverrideTemplate { get; set; }

    /// <summary>The overlay on the leader's card.</summary>
    [Set] public required SceneObject LeaderBadge { get; init; }

    /// <summary>Lies across the row of a locked team.</summary>
    [Set] public required SceneObject LockedView { get; init; }

    /// <summary>Shows when the team unlocks.</summary>
    [Set] public required Label LockedText { get; init; }

    /// <summary>The relics of the same team, where a page has them.</summary>
    [Set] public TeamRelicCardView? Relics { get; init; }

    /// <summary>Holds what belongs to the heroes, where a page can show the relics in their place.</summary>
    [Set] public SceneObject? HeroesRoot { get; init; }

    /// <summary>Gets the pressed hero, or null for an empty slot, and the slot's index.</summary>
    public event Action<string?, int>? HeroCardPressed, HeroCardLongPressed;

    /// <summary>The slots that the row shows, by position: those of the heroes, or those of the relics in their place.</summary>
    public IReadOnlyList<TeamSlot> ShownSlots => ShowsRelicSlots ? Relics!.Slots : [.. Team.Positions.Select(SlotAt)];

    public TeamSlot LeaderCardRoot => SlotAt(Team.LeaderIndex);

    /// <summary>
    /// The slot of the hero to power up: the one with the most stars for whom the player has potions, or the one with the most potions if several
    /// have as many. In an empty team, the leader's slot.
    /// </summary>
    public TeamSlot BestCardRoot => Team.Positions.Select(SlotAt).Where(static slot => slot.Taken.Active).MaxBy(static slot =>
    {
        if (slot.Taken.GetBelow<HeroCard>()?.LastConfiguredHero?.ConfigHero is not { } hero) return default;
        var potions = PowerupMaterial.PotionsFor(hero.AffinityId).Sum(static potion => potion.Amount);
        return (potions > 0, hero.RarityId, potions);
    }) ?? LeaderCardRoot;

    /// <param name="lockedText">Null for a team that its owner has.</param>
    /// <param name="battle">The battle that the team is for, if any.</param>
    /// <param name="helper">The borrowed hero of an ally.</param>
    public void LoadWithTeam(Team team, Player player, string? lockedText = null, ISituationProvider? battle = null, Profile.Hero? helper = null)
    {
        LoadWithHeroes([.. team.GetHeroes(player.Heroes ?? []), helper], ProfileManager.IsYou(player), lockedText, battle);
        // Defenders have no leader.
        if (team.DefenderTeam) LeaderBadge.Active = false;
        if (Relics.IsAlive()) Relics.LoadWithTeam(team, player, battle, isLocked: lockedText is not null);
    }

    /// <param name="heroes">By slot, null for an empty one. The helper comes last.</param>
    /// <param name="showPlusOverlay">Whether heroes can be put into the free slots.</param>
    /// <inheritdoc cref="LoadWithTeam"/>
    public void LoadWithHeroes(IReadOnlyList<Profile.Hero?> heroes, bool showPlusOverlay, string? lockedText = null, ISituationProvider? battle = null)
    {
        ReleaseCards();
        LockedView.Active = lockedText is not null;
        LockedText.Text = lockedText ?? "";
        LeaderBadge.Active = lockedText is null && heroes.ElementAtOrDefault(Team.LeaderIndex) is not null;
        for (var place = 0; place < Slots.Count; place++)
        {
            var position = PositionAt(place);
            LoadHeroAtIndex(heroes.ElementAtOrDefault(position), position, showPlusOverlay && position < Team.HeroCount, lockedText is not null, battle);
        }
        SetIndexAsLastSibling(Team.LeaderIndex);
    }

    public TeamSlot SlotAt(int position) => Slots[PlaceOf(position)];

    /// <summary>Returns the heroes of a team from left to right.</summary>
    public static List<Profile.Hero> InOrder(Team team, OrderedMap<string, Profile.Hero>? heroes) =>
        [.. Order.Select(position => team.GetHeroAt(position, heroes ?? [])).OfType<Profile.Hero>()];

    /// <param name="position">The slot of a hero, or of a relic if they are shown. -1 for none.</param>
    /// <param name="remove">Called when the player removes the card from the slot.</param>
    public void Select(int position, Action remove)
    {
        var showsRelics = ShowsRelicSlots;
        foreach (var (place, slot) in Slots.Index()) slot.Select(!showsRelics && PositionAt(place) == position, remove);
        SetIndexAsLastSibling(showsRelics || position < 0 ? Team.LeaderIndex : position);
        if (!Relics.IsAlive()) return;
        foreach (var (index, slot) in Relics.Slots.Index()) slot.Select(showsRelics && index == position, remove);
    }

    /// <summary>Draws a card in front of the others. The nearer they are to it, the further they are to the front.</summary>
    public void SetIndexAsLastSibling(int position)
    {
        var place = PlaceOf(position);
        foreach (var slot in Slots.Take(place).Concat(Slots.Skip(place).Reverse())) BringToFront(slot.Object);
        BringToFront(LeaderBadge);
        BringToFront(LockedView);
    }

    /// <summary>Shows the relics of the team in place of its heroes.</summary>
    public void ShowRelics(bool showsRelics)
    {
        if (HeroesRoot.IsAlive()) HeroesRoot.Active = !showsRelics;
        if (Relics.IsAlive()) Relics.Object.Active = showsRelics;
    }

    /// <summary>Plays the entrance: the leader comes up first, then the pairs beside it.</summary>
    public void StepUp()
    {
        var leader = PlaceOf(Team.LeaderIndex);
        foreach (var (place, slot) in Slots.Index())
        {
            var card = slot.Taken.Rect;
            card.CancelTweens();
            card.AnchoredPosition = new(0, -StepHeight);
            card.MoveTo(Vector2.Zero, StepSeconds, Ease.BackOut, delay: Math.Abs(place - leader) * StepDelay);
        }
    }

    /// <summary>Returns the cards to their pools, and removes all listeners.</summary>
    public void Recycle()
    {
        ReleaseCards();
        (HeroCardPressed, HeroCardLongPressed) = (null, null);
        if (Relics.IsAlive()) Relics.Recycle();
    }

    protected override void OnDestroyed() => ReleaseCards();

    private bool ShowsRelicSlots => Relics.IsAlive() && Relics.Object.Active;

    /// <summary>The helper's position and place follow those of the team.</summary>
    private static int PositionAt(int place) => place < Order.Count ? Order[place] : place;

    private static int PlaceOf(int position) => position < Order.Count ? Order.Index().First(place => place.Item == position).Index : position;

    private static void BringToFront(SceneObject child) => child.SiblingIndex = child.Parent!.Children.Count - 1;

    private void LoadHeroAtIndex(Profile.Hero? hero, int position, bool showPlusOverlay, bool isLocked, ISituationProvider? battle)
    {
        var slot = SlotAt(position);
        slot.SetupPresses(() => HeroCardPressed?.Invoke(hero?.HeroId, position), () => HeroCardLongPressed?.Invoke(hero?.HeroId, position),
            $"{position + 1}_{hero?.AnalyticsHeroButtonDetails ?? NoHero}");
        if (isLocked) slot.ShowLocked("", canPress: false);
        else if (hero is null) slot.ShowFree(showPlusOverlay);
        else
        {
            var isUsed = battle.HasUsed(hero);
            var card = HeroCardOverrideTemplate is { } own
                ? own.Make(slot.Taken).Need<HeroCard>() : ChromeManager.Instance.Cards.MakeMediumHeroCard(track: true);
            card.Setup(hero, card, showScrim: isUsed, showSkin: true);
            if (isUsed) card.Mark($"{LocalizedCardStrings.TEAM_ADD_HERO_EXHAUSTED}");
            card.Button.Enabled = false;
            card.Rect.SetParentAndFill(slot.Taken);
            slot.ShowTaken();
            _heroCards.Add(card);
        }
    }

    private void ReleaseCards()
    {
        foreach (var card in _heroCards)
            if (card.IsAlive()) card.Destroy();
        _heroCards.Clear();
    }
}
