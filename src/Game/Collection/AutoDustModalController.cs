using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one by one which items were converted and into what. A tap continues.</summary>
public sealed class AutoDustModalController : ModalController<AutoDustModalModel>, IStaticLocalizer
{
    private const float GrowSeconds = 0.25f, FlipDelay = 0.5f, FlipSeconds = 0.3f, MoveSeconds = 0.6f, QuickMoveSeconds = 0.3f, LightSeconds = 0.1f;

    /// <summary>The distance that cards fly up when they disappear.</summary>
    private const float Away = 700;

    private const float CardGap = 8;

    private static readonly LocalizedString AUTO_DUST_OWNED_TITLE = LocalizedString.Create("AUTO_DUST_OWNED_TITLE", "ALREADY YOURS");
    private static readonly LocalizedString AUTO_DUST_OWNED_FORMAT = LocalizedString.Create("AUTO_DUST_OWNED_FORMAT", "You have the {0}. This one turns to dust.");
    private static readonly LocalizedString AUTO_DUST_PIECES = LocalizedString.Create("AUTO_DUST_PIECES", "These pieces turn to dust.");
    private static readonly LocalizedString AUTO_DUST_TITLE = LocalizedString.Create("AUTO_DUST_TITLE", "TURNED TO DUST");
    private static readonly LocalizedString AUTO_DUST_FORMAT = LocalizedString.Create("AUTO_DUST_FORMAT", "{0} is now:");

    private readonly List<ItemCard> _cards = [];
    private int _index = -1;
    private Routine? _reveal;
    private bool _isLeaving;

    [Set] public required DarkenButton TapHandler { get; init; }
    [Set] public required Label Title { get; init; }
    [Set] public required Label Text { get; init; }
    [Set] public required Group Light { get; init; }
    [Set] public required Figure Helper { get; init; }

    /// <summary>The position and size of one card. Several cards are centred around it.</summary>
    [Set] public required SceneObject CardRoot { get; init; }

    /// <summary>Scraps that fly when a card turns.</summary>
    [Set] public required ParticleSystem Cloth { get; init; }
    [Set] public required SoundClip Flip { get; init; }
    [Set] public required SoundClip Reward { get; init; }

    /// <summary>Also empty if the claim has failed; the transport has shown the error.</summary>
    private List<AutoDustClaimResult> Results => Model!.Response.Payload?.Results ?? [];

    public override string GetName() => nameof(AutoDustModalController);

    public override SceneModel DebugSceneModel() => new AutoDustModalModel(ThriftServer.MockRequest(
        ThriftServer.Request.For(new AutoDustClaimRequest()),
        new AutoDustClaimResponse([new(ConfigManager.Data.Skins.Keys.First(), LootItemType.Skin, 1, [LootItemType.Currency], [ConfigManager.Data.Settings.GoldCurrencyId], [250])])));

    public override IEnumerator SetupAssetDependencies()
    {
        yield return Model!.Response;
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

    public override void ControllerDidAppear() => Next();

    public override IEnumerator ControllerWillDisappear()
    {
        _reveal?.Stop();
        yield break;
    }

    public override void ControllerDidDisappear() => Clear();
    public override void OnScrimPressedCallback() => OnTapHandlerTapped();

    private void OnTapHandlerTapped()
    {
        if (_isLeaving || _index < 0) return;
        _isLeaving = true;
        _reveal?.Stop();
        StartRoutine(FlyAway());
    }

    private IEnumerator FlyAway()
    {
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
        foreach (var card in _cards)
            if (card.IsAlive()) card.Object.Destroy();
        _cards.Clear();
    }

    private IEnumerator Reveal(AutoDustClaimResult result)
    {
        var name = NameOf(result);
        Title.Text = $"{AUTO_DUST_OWNED_TITLE}";
        Text.Text = result.DustedItemType == LootItemType.Skin ? AUTO_DUST_OWNED_FORMAT.Format(name) : $"{AUTO_DUST_PIECES}";
        if (Add(result.DustedItemType, result.DustedItemId, result.DustedItemAmount) is { } dusted)
        {
            dusted.Transform.LocalScale = Vector3.Zero;
            yield return dusted.Transform.ScaleTo(1, GrowSeconds, Ease.BackOut);
            yield return Wait.Seconds(FlipDelay);
            AudioManager.Instance.PlayOneShot(Flip);
            yield return dusted.Transform.ScaleTo(new Vector3(0, 1, 1), FlipSeconds / 2, Ease.In);
        }
        Clear();

        Title.Text = $"{AUTO_DUST_TITLE}";
        Text.Text = AUTO_DUST_FORMAT.Format(name);
        Light.FadeTo(1, LightSeconds, unscaled: true);
        Cloth.Rewind();
        AudioManager.Instance.PlayOneShot(Reward);
        Helper.PlayOnce("Cheer");
        for (var i = 0; i < result.LootItemIds.Count; i++) Add(result.LootItemTypes[i], result.LootItemIds[i], result.LootItemAmounts[i]);
        foreach (var card in _cards.Skip(1)) card.Object.Active = false;
        if (_cards is not [var first, ..]) yield break;
        first.Transform.LocalScale = new(0, 1, 1);
        yield return first.Transform.ScaleTo(1, FlipSeconds / 2, Ease.Out);

        // Scales the cards so that all of them fit.
        var (width, room) = (CardRoot.Rect.Width + CardGap, Rect.Width - CardGap);
        var scale = MathF.Min(1, room / (width * _cards.Count));
        foreach (var (place, card) in _cards.Index())
        {
            card.Object.Active = true;
            if (place > 0) card.Transform.LocalScale = new(0.5f);
            card.Transform.ScaleTo(scale, MoveSeconds, Ease.In);
            card.Rect.MoveTo(new((place - (_cards.Count - 1) / 2f) * width * scale, 0), MoveSeconds, Ease.In);
        }
        yield return Wait.Seconds(MoveSeconds);
        _reveal = null;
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
        card.Rect.SetSize(Axis.Vertical, CardRoot.Rect.Height);
        card.Rect.AnchoredPosition = Vector2.Zero;
        card.Object.Active = true;
        _cards.Add(card);
        return card;
    }

    /// <summary>The skin, or that of the pieces.</summary>
    private static Skin? SkinOf(AutoDustClaimResult result) =>
        ConfigManager.Data.Skins.GetValueOrDefault(result.DustedItemType == LootItemType.Skin ? result.DustedItemId : ConfigManager.Data.Catalysts.GetValueOrDefault(result.DustedItemId)?.SkinId ?? "");

    private static string NameOf(AutoDustClaimResult result) => result.DustedItemType == LootItemType.Skin
        ? $"{ConfigManager.Data.Skins.GetValueOrDefault(result.DustedItemId)?.Display}"
        : $"{ConfigManager.Data.Catalysts.GetValueOrDefault(result.DustedItemId)?.Display}";
}
