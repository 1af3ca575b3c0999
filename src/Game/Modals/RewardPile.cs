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

    private readonly List<(ItemCard Card, SceneObject Slot)> _cards = [];

    /// <summary>The parent of leaving cards.</summary>
    [Set] public required LayoutRect DestroyPanel { get; init; }

    /// <summary>The area where the pile appears. Its height is that of a card.</summary>
    [Set] public required LayoutRect CardRoot { get; init; }

    [Set] public required ScrollView HorizontalScrollRect { get; init; }

    /// <summary>The row with a slot for each card.</summary>
    [Set] public required LayoutRect HorizontalLayout { get; init; }

    public bool IsEmpty => _cards.Count == 0;

    private Vector2 CardSize => new(CardAspect * CardRoot.Height, CardRoot.Height);

    /// <summary>Piles up the cards, invisible, and creates their slots in the row. The first one is in the middle of the row.</summary>
    public void Add(IEnumerable<Reward> rewards)
    {
        CardRoot.LocalScale = Vector3.Zero;
        foreach (var reward in rewards)
        {
            if (CardFor(reward) is not { } card) continue;
            var slot = new SceneObject("holder", HorizontalLayout.Object, layout: true);
            var size = slot.Add<LayoutElement>();
            (size.PreferredWidth, size.PreferredHeight) = (CardSize.X, CardSize.Y);
            // The slots spread from the middle to both sides.
            if (_cards.Count % 2 == 0) slot.SiblingIndex = 0;
            foreach (var button in card.Object.GetAllBelow<DarkenButton>(inactiveToo: true))
            {
                button.Reset();
                button.Enabled = false;
            }
            Place(card, CardRoot.Object);
            _cards.Add((card, slot));
        }
        if (_cards is [var first, ..]) first.Card.Object.SiblingIndex = CardRoot.Object.Children.Count - 1;
        HorizontalScrollRect.Horizontal = false;
        World.Layout.Rebuild(HorizontalLayout);
        HorizontalScrollRect.HorizontalNormalizedPosition = 0.5f;
    }

    public IEnumerator Grow() { yield return CardRoot.ScaleTo(1, GrowSeconds, Ease.BackOut); }

    /// <summary>Lets the cards fly to their slots.</summary>
    public IEnumerator Spread()
    {
        foreach (var (card, slot) in _cards) card.Transform.MoveTo(PlaceIn(CardRoot, slot), MoveSeconds, Ease.In);
        yield return Wait.Seconds(MoveSeconds);
        yield return null;

        foreach (var (card, slot) in _cards) Place(card, slot);
        HorizontalScrollRect.Horizontal = _cards.Count > MostCardsInView;
    }

    /// <summary>Stops all movement. Call it before <see cref="SendAway"/> if the routines above were stopped.</summary>
    public void Cancel()
    {
        CardRoot.CancelTweens();
        foreach (var (card, _) in _cards) card.Transform.CancelTweens();
    }

    /// <summary>Moves the cards from their slots over the upper edge, and removes them.</summary>
    public void SendAway(float delay)
    {
        foreach (var (card, slot) in _cards)
        {
            var place = PlaceIn(DestroyPanel, slot);
            card.Object.SetParent(DestroyPanel.Object);
            card.Rect.AnchorMin = card.Rect.AnchorMax = new(0.5f);
            card.Rect.SizeDelta = CardSize;
            (card.Transform.LocalScale, card.Transform.LocalPosition) = (Vector3.One, place);
            card.Transform.MoveTo(place with { Y = AwayHeight }, LeaveSeconds, Ease.In, delay, then: card.Destroy);
        }
        foreach (var (_, slot) in _cards)
        {
            slot.SetParent(null);
            slot.Destroy();
        }
        _cards.Clear();
    }

    /// <summary>Returns the cards to their pools, when the screen closes.</summary>
    public void Recycle()
    {
        foreach (var (card, _) in _cards) card.Live()?.Destroy();
        _cards.Clear();
    }

    private static Vector3 PlaceIn(Transform space, SceneObject slot) => slot.Rect.ToSpaceOf(space, new(slot.Rect.Box.Center, 0));

    private static void Place(ItemCard card, SceneObject parent)
    {
        card.Object.SetParent(parent);
        card.Rect.Pivot = new(0.5f);
        card.Rect.Fill();
        card.Object.Active = true;
    }

    private ItemCard? CardFor(Reward reward)
    {
        try { return LootUtils.PresentationCardForReward(reward, track: false); }
        catch (KeyNotFoundException error)
        {
            World.Log.Error($"there is no card for {reward.Type} {reward.Id}: {error.Message}");
            return null;
        }
    }
}
