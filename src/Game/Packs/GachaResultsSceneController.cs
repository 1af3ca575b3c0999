using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Opens a pack whose cards all come together: they fly out of it, turn over, and the best ones step forward. Afterwards
/// the player can look at each of them.
/// </summary>
public sealed class GachaResultsSceneController : GachaResultsController<GachaResultsSceneModel>
{
    private const float RopeSeconds = 0.5f, DropSeconds = 0.15f, FlySeconds = 0.75f, TurnPause = 0.06f, SinkDepth = 420, RaySeconds = 0.15f, RayOpacity = 0.6f;

    /// <summary>The boards of the stage are this far below the hanging pack.</summary>
    private const float DropDepth = 74;

    /// <summary>The height from which the pack comes down.</summary>
    private const float RopeLength = 560;

    /// <summary>The lowest rarity with which a hero steps forward.</summary>
    private const int SpecialRarity = 4;

    private readonly List<GachaCardAnimator> _cards = [];
    private GachaFormation _formation = null!;
    private ObjectPool _pool = null!;
    private Vector2 _packPlace;
    private bool _isSkipped;

    /// <summary>The parent of the cards, in the middle of the window.</summary>
    [Set] public required SceneObject CardsParent { get; init; }

    /// <summary>Carries the pack and its ropes.</summary>
    [Set] public required LayoutRect Ropes { get; init; }

    [Set] public required SceneObject RopeLines { get; init; }

    /// <summary>Shine behind the pack while it is open.</summary>
    [Set] public required Image Rays { get; init; }

    [Set] public required GachaCardInspector Inspector { get; init; }
    [Set] public required DarkenButton TapHandler { get; init; }

    /// <summary>The card's template.</summary>
    [Set] public required string HeroAvatarPrefab { get; init; }

    // The middle of the cards, their largest distance, and that of neighbours.
    [Set] public required Vector2 FormationCenter { get; init; }
    [Set] public required Vector2 FormationBoundingBox { get; init; }
    [Set] public required Vector2 FormationSpacingMax { get; init; }

    /// <summary>Places that are arranged by hand, as children of an entry for each number of cards. Larger packs use the computed ones.</summary>
    [Set] public List<SceneObject> Formations { get; init; } = [];

    [Set] public required SoundClip SpinSound { get; init; }
    [Set] public required SoundClip FlipSound { get; init; }

    private Vector2 Floor => _packPlace - new Vector2(0, DropDepth);
    private Vector2 Sunk => _packPlace - new Vector2(0, SinkDepth);

    protected override GachaResultsSceneModel ModelOf(GachaOffer offer, OffersBuyResult purchase) => new(offer, purchase, null, "");

    public override IEnumerator SetupLayout()
    {
        _formation = new(FormationCenter, FormationBoundingBox, FormationSpacingMax, Formations);
        _pool = ObjectPool.Of(HeroAvatarPrefab, CardsParent);
        _packPlace = Ropes.AnchoredPosition;
        Ropes.AnchoredPosition = _packPlace + new Vector2(0, RopeLength);
        TapHandler.Setup(_ => IsTapped = true);
        Inspector.Hide();
        yield return base.SetupLayout();
    }

    /// <summary>The back key first puts back the card that the player looks at.</summary>
    public override void BackButtonCallback()
    {
        if (Inspector.IsOpen) Inspector.Close();
        else base.BackButtonCallback();
    }

    protected override IEnumerator ShowPack()
    {
        Inspector.Hide();
        yield return Dismiss();
        RemoveCards();
        Pack.Close();
        AudioManager.Instance.PlayOneShot(SpinSound);
        Ropes.CancelTweens();
        (Ropes.AnchoredPosition, RopeLines.Active) = (_packPlace + new Vector2(0, RopeLength), true);
        yield return Ropes.MoveTo(_packPlace, RopeSeconds, Ease.Bounce);
    }

    protected override IEnumerator Dismiss()
    {
        foreach (var leaving in _cards.Select(card => StartRoutine(card.Dismiss())).ToList()) yield return leaving;
    }

    protected override IEnumerator RevealRewards()
    {
        _isSkipped = false;
        MakeCards();
        foreach (var card in _cards) card.Object.Active = false;
        RopeLines.Active = false;
        yield return Ropes.MoveTo(Floor, DropSeconds, Ease.In);
        Pack.Open();
        Rays.FadeTo(RayOpacity, RaySeconds);
        IsTapped = false;
        yield return Hurried(BurstOut(), ShowCards);
        Ropes.MoveTo(Sunk, RopeSeconds, Ease.In);
        Rays.FadeTo(0, RopeSeconds);
        // Special rewards step forward, the rarest one last. A single reward always does.
        var best = _cards.Where(card => _cards.Count == 1 || card.Prize.IsBest || GachaRevealStage.RarityOf(card.Prize) >= SpecialRarity)
            .OrderBy(static card => GachaRevealStage.RarityOf(card.Prize)).ToList();
        var effects = new AssetLoader("GachaResults-Rewards");
        try
        {
            foreach (var asset in best.Select(static card => AssetOf(card.Prize.EffectId)).OfType<Asset>().Distinct()) effects.AddSync<ObjectTemplate>(asset);
            yield return effects.WaitForLoad();
            foreach (var card in best)
            {
                if (_isSkipped) break;
                yield return Inspect(card, AssetOf(card.Prize.EffectId) is { } asset ? effects.NeedAsset<ObjectTemplate>(asset.AssetId) : null);
            }
        }
        finally { effects.ReleaseAll(); }
    }

    protected override void ShowSummary(bool animate)
    {
        Inspector.Hide();
        if (_cards.Count == 0) MakeCards();
        ShowCards();
        if (!animate) (Ropes.AnchoredPosition, RopeLines.Active) = (Sunk, false);
    }

    /// <summary>Turns over all cards at once. None of them steps forward.</summary>
    protected override void SkipAll() => IsTapped = _isSkipped = true;

    private void MakeCards()
    {
        var places = _formation.PlacesOf(Model.Prizes.Count);
        foreach (var (i, prize) in Model.Prizes.Index())
        {
            var card = _pool.SpawnObject().Need<GachaCardAnimator>();
            card.Setup(prize, places[i], Tap);
            _cards.Add(card);
        }
    }

    /// <summary>Shows a card large. While the pack is opening, the tap skips the animation instead, like one beside the cards.</summary>
    private void Tap(GachaCardAnimator card)
    {
        if (Model.IsRevealed) StartRoutine(Inspect(card));
        else IsTapped = true;
    }

    private void RemoveCards()
    {
        foreach (var card in _cards) card.Object.Need<PoolableObject>().Destroy();
        _cards.Clear();
    }

    private void ShowCards()
    {
        foreach (var card in _cards)
        {
            card.Object.Active = true;
            card.ShowAtHome();
        }
    }

    private IEnumerator BurstOut()
    {
        foreach (var card in _cards)
        {
            card.Object.Active = true;
            card.FlyHome(Floor);
            yield return null;
        }
        yield return Wait.Seconds(FlySeconds);
        foreach (var card in _cards)
        {
            AudioManager.Instance.PlayOneShot(FlipSound);
            card.TurnOver();
            yield return Wait.Seconds(TurnPause);
        }
        yield return Wait.Seconds(DropSeconds * 2);
    }

    /// <summary>Shows a card large until the player puts it back.</summary>
    private IEnumerator Inspect(GachaCardAnimator card, ObjectTemplate? effect = null)
    {
        if (Inspector.IsOpen) yield break;
        card.DragHinge.Object.Active = false;
        yield return Inspector.Show(card.Prize, card.HomePosition, _cards.IndexOf(card), _cards.Count, effect);
        card.DragHinge.Object.Active = true;
    }
}
