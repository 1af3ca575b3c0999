using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one by one which items were converted and into what. A tap continues.</summary>
public sealed class AutoDustModalController : ModalController<AutoDustModalModel>, IStaticLocalizer
{
    private const float GrowSeconds = 0.25f, FlipDelay = 0.5f, FlipSeconds = 0.3f, MoveSeconds = 0.6f, QuickMoveSeconds = 0.3f,
        PauseSeconds = 0.3f, LightSeconds = 0.1f;

    /// <summary>The distance that cards fly up when they disappear.</summary>
    private const float Away = 700;

    private const float CardGap = 8;

    /// <summary>By how many units heroes are smaller than the card, since their hats stand out.</summary>
    private const float HatRoom = 30;

    /// <summary>The number of cards that fit on the screen. More can be scrolled sideways.</summary>
    private const int MostVisible = 2;

    private static readonly LocalizedString AUTO_DUST_OWNED_TITLE = LocalizedString.Create("AUTO_DUST_OWNED_TITLE", "ALREADY YOURS");
    private static readonly LocalizedString AUTO_DUST_OWNED_FORMAT = LocalizedString.Create("AUTO_DUST_OWNED_FORMAT",
        "You have the {0}. This one turns to dust.");
    private static readonly LocalizedString AUTO_DUST_PIECES = LocalizedString.Create("AUTO_DUST_PIECES", "These pieces turn to dust.");
    private static readonly LocalizedString AUTO_DUST_TITLE = LocalizedString.Create("AUTO_DUST_TITLE", "TURNED TO DUST");
    private static readonly LocalizedString AUTO_DUST_FORMAT = LocalizedString.Create("AUTO_DUST_FORMAT", "{0} is now:");

    private readonly List<ItemCard> _cards = [];
    private int _index = -1;
    private Routine? _reveal;
    private CardFlip? _flip;
    private bool _isLeaving;

    [Set] public required DarkenButton TapHandler { get; init; }
    [Set] public required Label Title { get; init; }
    [Set] public required Label Text { get; init; }
    [Set] public required Group Light { get; init; }
    [Set] public required Figure Helper { get; init; }

    [Set] public required ScrollView Row { get; init; }

    /// <summary>The position and size of the first card, in the middle of the row.</summary>
    [Set] public required SceneObject CardRoot { get; init; }

    /// <summary>The parent of the skins' effects.</summary>
    [Set] public required SceneObject EffectRoot { get; init; }

    [Set] public required SoundClip Flip { get; init; }
    [Set] public required SoundClip Reward { get; init; }

    /// <summary>Also empty if the claim has failed; the transport has shown the error.</summary>
    private List<AutoDustClaimResult> Results => Model.Response.Payload?.Results ?? [];

    public override string GetName() => nameof(AutoDustModalController);

    /// <summary>Samples with one, two and more cards.</summary>
    public override SceneModel DebugSceneModel()
    {
        var data = ConfigManager.Data;
        var (skins, currencies) = (data.Skins.Values.Take(2).ToList(), data.Currencies.Keys.Take(3).ToList());
        return new AutoDustModalModel(ThriftServer.MockRequest(ThriftServer.Request.For(new AutoDustClaimRequest()), new AutoDustClaimResponse(
        [
            new(skins[0].SkinId, LootItemType.Skin, 1, [LootItemType.Currency], [currencies[0]], [250]),
            new(skins[1].SkinId, LootItemType.Skin, 1, [LootItemType.Currency, LootItemType.Currency], [currencies[0], currencies[1]], [250, 4]),
            new(skins[1].ShardCatalystId!, LootItemType.Catalyst, 12, [LootItemType.Currency, LootItemType.Hero, LootItemType.Currency, LootItemType.Currency],
                [currencies[0], data.Heroes.Keys.First(), currencies[1], currencies[2]], [250, 0, 4, 5]),
        ])));
    }

    public override IEnumerator SetupAssetDependencies()
    {
        yield return Model.Response;
        foreach (var result in Results)
        {
            if (SkinOf(result) is not { } skin || !ConfigManager.Data.Assets.TryGetValue(skin.AutoDustAssetId, out var effect)) continue;
            AssetLoader.AddSync<ObjectTemplate>(effect);
            TemplateUtilities.PrefetchAssets(AssetLoader, skin.AutoDustTemplatePrefetch);
        }
    }

    public override IEnumerator SetupLayout()
    {
        TapHandler.Setup(_ => OnTapHandlerTapped());
        Light.Opacity = 0;
        (Title.Text, Text.Text) = ("", "");
        yield break;
    }

    public override void ControllerDidAppear()
    {
        Model.Dismissible = true;
        Next();
    }

    public override IEnumerator ControllerWillDisappear()
    {
        _reveal?.Stop();
        yield break;
    }

    public override void ControllerDidDisappear() => Clear();

    /// <summary>Skips the remaining results. They are paid already.</summary>
    public override void BackButtonCallback()
    {
        if (_index >= 0) ModalManager.Instance.PopModal();
    }

    public override void OnScrimPressedCallback() => OnTapHandlerTapped();

    private void OnTapHandlerTapped()
    {
        if (_isLeaving || _index < 0) return;
        _isLeaving = true;
        var pause = _reveal is null ? 0 : PauseSeconds;
        _reveal?.Stop();
        _reveal = null;
        StartRoutine(FlyAway(pause));
    }

    private IEnumerator FlyAway(float pause)
    {
        if (pause > 0) yield return Wait.Seconds(pause);
        Light.FadeTo(0, LightSeconds, unscaled: true);
        foreach (var card in _cards)
        {
            card.Rect.CancelTweens();
            card.Rect.MoveTo(card.Rect.AnchoredPosition + new Vector2(0, Away), QuickMoveSeconds, Ease.In);
        }
        yield return Wait.Seconds(QuickMoveSeconds);
        _isLeaving = false;
        Next();
    }

    private void Next()
    {
        Clear();
        if (++_index < Results.Count) _reveal = StartRoutine(Reveal(Results[_index]));
        else ModalManager.Instance.PopModal();
    }

    private void Clear()
    {
        _flip.Live()?.Destroy();
        _flip = null;
        foreach (var card in _cards)
            if (card.IsAlive()) card.Object.Destroy();
        _cards.Clear();
        EffectRoot.Transform.DestroyChildren();
    }

    private IEnumerator Reveal(AutoDustClaimResult result)
    {
        ResetRow(result.LootItemIds.Count);
        var name = NameOf(result);
        Title.Text = $"{AUTO_DUST_OWNED_TITLE}";
        Text.Text = result.DustedItemType == LootItemType.Skin ? AUTO_DUST_OWNED_FORMAT.Format(name) : $"{AUTO_DUST_PIECES}";
        var dusted = Add(result.DustedItemType, result.DustedItemId, result.DustedItemAmount);
        if (dusted is not null)
        {
            dusted.Transform.LocalScale = Vector3.Zero;
            yield return dusted.Transform.ScaleTo(1, GrowSeconds, Ease.BackOut);
            yield return Wait.Seconds(FlipDelay);
        }
        AddLoot(result);
        if (dusted is not null) yield return TurnOver(dusted);

        Title.Text = $"{AUTO_DUST_TITLE}";
        Text.Text = AUTO_DUST_FORMAT.Format(name);
        Light.FadeTo(1, LightSeconds, unscaled: true);
        PlayEffect(result);
        AudioManager.Instance.PlayOneShot(Reward);
        Helper.PlayOnce("Cheer");
        foreach (var (index, card) in _cards.Index())
        {
            card.Object.Active = true;
            if (index > 0) card.Transform.LocalScale = new(0.5f);
            card.Transform.ScaleTo(1, MoveSeconds, Ease.In);
            card.Rect.MoveTo(new(PlaceOf(index) * (CardRoot.Rect.Width + CardGap), 0), MoveSeconds, Ease.In);
        }
        yield return Wait.Seconds(MoveSeconds);
        Row.Horizontal = _cards.Count > MostVisible;
        _reveal = null;
    }

    /// <summary>Adds the cards of the results. They are hidden at first.</summary>
    private void AddLoot(AutoDustClaimResult result)
    {
        for (var i = 0; i < result.LootItemIds.Count; i++)
            if (Add(result.LootItemTypes[i], result.LootItemIds[i], result.LootItemAmounts[i]) is { } card) card.Object.Active = false;
    }

    /// <summary>Turns the converted card over to the first result, and removes it.</summary>
    private IEnumerator TurnOver(ItemCard dusted)
    {
        AudioManager.Instance.PlayOneShot(Flip);
        if (_cards is [_, var first, ..])
        {
            _flip = CardRoot.Add(new CardFlip { Front = dusted.Object, Back = first.Object });
            yield return _flip.Flip(FlipSeconds);
        }
        _cards.Remove(dusted);
        dusted.Object.Destroy();
    }

    /// <summary>
    /// Returns the distance from the middle, in cards. The first card stays there, and the others follow on its right and
    /// left in turn. Two cards stand side by side.
    /// </summary>
    private float PlaceOf(int index) => _cards.Count == MostVisible ? index - 0.5f : index % 2 == 0 ? -index / 2 : (index + 1) / 2;

    /// <summary>Plays the effect of the skin, if it has one.</summary>
    private void PlayEffect(AutoDustClaimResult result)
    {
        if (SkinOf(result) is not { } skin || !ConfigManager.Data.Assets.ContainsKey(skin.AutoDustAssetId)) return;
        var effect = AssetLoader.NeedAsset<ObjectTemplate>(skin.AutoDustAssetId).Make(EffectRoot);
        if (effect.Get<TemplateAutoDustView>() is { } view) view.Setup(result, AssetLoader, skin.AutoDustTemplateIds);
    }

    /// <summary>Makes room for the cards of a result, with the first one in the middle of the screen.</summary>
    private void ResetRow(int count)
    {
        Row.Horizontal = false;
        var places = 1 + 2 * (count / 2);
        Row.Content.SetSize(Axis.Horizontal, count <= MostVisible ? Row.Rect.Width : places * (CardRoot.Rect.Width + CardGap) + CardGap);
        Row.HorizontalNormalizedPosition = 0.5f;
    }

    /// <summary>Adds a card in the middle. Returns null for items that this release doesn't have.</summary>
    private ItemCard? Add(LootItemType type, string id, long amount)
    {
        // The server counts the levels of heroes and relics from 0.
        var shown = type is LootItemType.Hero or LootItemType.Relic ? amount + 1 : amount;
        if (CardUtil.CardFor(GenericCardId.Parse(CardUtil.KeyForLoot(type, id, shown)), isLarge: true) is not { } card) return null;
        card.Button.Enabled = false;
        card.Object.SetParent(CardRoot);
        (card.Rect.AnchorMin, card.Rect.AnchorMax, card.Rect.Pivot) = (new(0.5f), new(0.5f), new(0.5f));
        card.Rect.SetSize(Axis.Horizontal, CardRoot.Rect.Width);
        card.Rect.SetSize(Axis.Vertical, CardRoot.Rect.Height - (card is SkinCard or HeroCard ? HatRoom : 0));
        card.Rect.AnchoredPosition = Vector2.Zero;
        card.Object.Active = true;
        _cards.Add(card);
        return card;
    }

    /// <summary>The skin, or that of the pieces.</summary>
    private static Skin? SkinOf(AutoDustClaimResult result) =>
        ConfigManager.Data.Skins.GetValueOrDefault(result.DustedItemType == LootItemType.Skin
            ? result.DustedItemId
            : ConfigManager.Data.Catalysts.GetValueOrDefault(result.DustedItemId)?.SkinId ?? "");

    private static string NameOf(AutoDustClaimResult result) => result.DustedItemType == LootItemType.Skin
        ? $"{ConfigManager.Data.Skins.GetValueOrDefault(result.DustedItemId)?.Display}"
        : $"{ConfigManager.Data.Catalysts.GetValueOrDefault(result.DustedItemId)?.Display}";
}
