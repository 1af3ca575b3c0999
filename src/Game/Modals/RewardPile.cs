using System.Collections;
using System.Numerics;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Reward cards that appear as a pile and fly into a row. Afterwards they leave over the upper edge.</summary>
public sealed class RewardPile : Component
{
    private const float GrowSeconds = 0.25f, MoveSeconds = 0.6f;

    /// <summary>How long the cards take to leave.</summary>
    public const float LeaveSeconds = 0.3f;

    /// <summary>The width of a card relative to its height.</summary>
    private const float CardAspect = 0.785f;

    /// <summary>Where leaving cards fly to, above the middle.</summary>
    private const float AwayHeight = 1000;

    /// <summary>More cards than this can be scrolled.</summary>
    private const int MostCardsInView = 2;

    /// <summary>A row of up to this many cards can be a fan. Then the outer ones are lower.</summary>
    private const int MostCardsInFan = 3;

    private const float FanDrop = 14, FanSeconds = 0.2f, SingleCardScale = 1.2f;

    private readonly List<(ItemCard Card, SceneObject Slot, Reward Reward)> _cards = [];

    /// <summary>The parent of leaving cards.</summary>
    [Set] public required LayoutRect DestroyPanel { get; init; }

    /// <summary>The area where the pile appears. Its height is that of a card.</summary>
    [Set] public required LayoutRect CardRoot { get; init; }

    [Set] public required ScrollView HorizontalScrollRect { get; init; }

    /// <summary>The row with a slot for each card.</summary>
    [Set] public required LayoutRect HorizontalLayout { get; init; }

    /// <summary>By how much the outer cards of a short row are turned. With 0, all rows are straight.</summary>
    [Set] public float FanDegrees { get; init; }

    /// <summary>The template of the names below cards that don't contain them. Without one, the names are not shown.</summary>
    [Set] public string? NameTemplate { get; init; }

    /// <summary>Plays when the pile appears.</summary>
    [Set] public required SoundClip Sound { get; init; }

    public bool IsEmpty => _cards.Count == 0;

    private Vector2 CardSize => new(CardAspect * CardRoot.Height, CardRoot.Height);

    /// <summary>Piles up the cards, invisible, and creates their slots in the row. The first one is in the middle of the row.</summary>
    public void Add(IEnumerable<Reward> rewards)
    {
        CardRoot.LocalScale = Vector3.Zero;
        foreach (var reward in rewards)
        {
            // A new release may lack it.
            if (!LootUtils.HasCard(reward)) continue;
            var card = LootUtils.PresentationCardForReward(reward, track: false)!;
            var holder = new SceneObject("holder", HorizontalLayout.Object, layout: true);
            var size = holder.Add<LayoutElement>();
            (size.PreferredWidth, size.PreferredHeight) = (CardSize.X, CardSize.Y);
            // The slots spread from the middle to both sides.
            if (_cards.Count % 2 == 0) holder.SiblingIndex = 0;
            // The row moves the holder, and the fan what is in it.
            var slot = new SceneObject("slot", holder, layout: true);
            slot.Rect.Fill();
            foreach (var button in card.Object.GetAllBelow<DarkenButton>(inactiveToo: true))
            {
                button.Reset();
                button.Enabled = false;
            }
            Place(card, CardRoot.Object);
            _cards.Add((card, slot, reward));
        }
        if (_cards is [var first, ..]) first.Card.Object.SiblingIndex = CardRoot.Object.Children.Count - 1;
        HorizontalScrollRect.Horizontal = false;
        World.Layout.Rebuild(HorizontalLayout);
        HorizontalScrollRect.HorizontalNormalizedPosition = 0.5f;
    }

    public IEnumerator Grow()
    {
        AudioManager.Instance.PlayOneShot(Sound);
        yield return CardRoot.ScaleTo(1, GrowSeconds, Ease.BackOut);
    }

    /// <summary>Lets the cards fly to their slots.</summary>
    public IEnumerator Spread()
    {
        foreach (var (card, slot, _) in _cards) card.Transform.MoveTo(PlaceIn(CardRoot, slot), MoveSeconds, Ease.In);
        yield return Wait.Seconds(MoveSeconds);
        yield return null;

        foreach (var (card, slot, _) in _cards) Place(card, slot);
        HorizontalScrollRect.Horizontal = _cards.Count > (FanDegrees > 0 ? MostCardsInFan : MostCardsInView);
        ShowNames();
        if (FanDegrees > 0 && _cards.Count <= MostCardsInFan) Fan();
    }

    /// <summary>Stops all movement. Call it before <see cref="SendAway"/> if the routines above were stopped.</summary>
    public void Cancel()
    {
        CardRoot.CancelTweens();
        foreach (var (card, _, _) in _cards) card.Transform.CancelTweens();
    }

    /// <summary>Moves the cards from their slots over the upper edge, and removes them.</summary>
    public void SendAway(float delay)
    {
        foreach (var (card, slot, _) in _cards)
        {
            var place = PlaceIn(DestroyPanel, slot);
            card.Object.SetParent(DestroyPanel.Object);
            card.Rect.AnchorMin = card.Rect.AnchorMax = new(0.5f);
            card.Rect.SizeDelta = CardSize;
            (card.Transform.LocalScale, card.Transform.LocalPosition, card.Transform.Turn) = (Vector3.One, place, 0);
            card.Transform.MoveTo(place with { Y = AwayHeight }, LeaveSeconds, Ease.In, delay, then: card.Destroy);
        }
        foreach (var (_, slot, _) in _cards)
        {
            var holder = slot.Parent!;
            holder.SetParent(null);
            holder.Destroy();
        }
        _cards.Clear();
    }

    /// <summary>Returns the cards to their pools, when the screen closes.</summary>
    public void Recycle()
    {
        foreach (var (card, _, _) in _cards) card.Live()?.Destroy();
        _cards.Clear();
    }

    private void ShowNames()
    {
        if (NameTemplate is null) return;
        foreach (var (_, slot, reward) in _cards)
            if (!RewardCard.HasOwnCard(reward.Type)) slot.Make(NameTemplate).Need<Label>().Text = LootUtils.NameOf(reward);
    }

    /// <summary>Turns the outer cards away from the middle. A single card grows instead.</summary>
    private void Fan()
    {
        if (_cards is [var single]) single.Slot.Rect.ScaleTo(SingleCardScale, FanSeconds, Ease.BackOut);
        foreach (var (_, slot, _) in _cards)
        {
            var side = Math.Sign(2 * slot.Parent!.SiblingIndex - (_cards.Count - 1));
            if (side == 0) continue;
            slot.Rect.TurnTo(-side * FanDegrees, FanSeconds, Ease.BackOut);
            slot.Rect.MoveTo(new Vector2(0, -FanDrop), FanSeconds, Ease.BackOut);
        }
    }

    private static Vector3 PlaceIn(Transform space, SceneObject slot) => slot.Rect.ToSpaceOf(space, new(slot.Rect.Box.Center, 0));

    private static void Place(ItemCard card, SceneObject parent)
    {
        card.Object.SetParent(parent);
        card.Rect.Pivot = new(0.5f);
        card.Rect.Fill();
        card.Object.Active = true;
    }
}
