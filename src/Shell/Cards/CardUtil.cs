using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Helpers that all kinds of cards share.</summary>
public static class CardUtil
{
    /// <summary>Returns the text form of an item and its amount, as parsed by <see cref="GenericCardId"/>.</summary>
    /// <param name="heroAwakening">If above 0, appended after a hero's amount.</param>
    /// <returns>Empty for items that have no card.</returns>
    public static string KeyForLoot(LootItemType itemType, string itemId, double itemAmountOneBased, int heroAwakening = 0, bool useLargeHeroCard = false)
    {
        if (itemType == LootItemType.Nothing || !Enum.IsDefined(itemType)) return "";
        var isHero = itemType == LootItemType.Hero;
        var key = Util.Format("{0}/{1}/{2}", isHero && useLargeHeroCard ? "hero:large" : $"{itemType}".ToLowerInvariant(), itemId, (long)itemAmountOneBased);
        return isHero && heroAwakening > 0 ? $"{key}:{heroAwakening}" : key;
    }

    /// <summary>Tells the server that the player has seen these items. Sends nothing if there are none.</summary>
    public static IEnumerator PerformClearNewItems(LootItemType type, IReadOnlyCollection<string>? ids)
    {
        if (ids is not { Count: > 0 }) yield break;
        var response = ThriftServer.Instance.Send(new NewItemSeenRequest(new() { [type] = new NewItemInfo([.. ids]) }));
        Vantorial.Engine.World.Current.Service<SeenItems>().Response = response;
        yield return response;
        SceneManager.Instance.RefreshCurrentScene();
    }

    /// <summary>Waits until the server knows all items that the player has seen. Otherwise, a list could still mark them as new.</summary>
    public static IEnumerator WaitForSeenItems()
    {
        var response = Vantorial.Engine.World.Current.Service<SeenItems>().Response;
        while (response is not null && ThriftServer.Instance.IsPending(response)) yield return null;
    }

    /// <summary>
    /// Creates the large card of an item, set up and unpooled. Returns null for items that this release doesn't have.
    /// </summary>
    /// <param name="isLarge">Whether a hero card shows name and power.</param>
    public static ItemCard? CardFor(GenericCardId id, bool isLarge)
    {
        var (data, cards) = (ConfigManager.Data, ChromeManager.Instance.Cards);
        switch (id.Kind)
        {
            case LootItemType.Hero when data.Heroes.ContainsKey(id.Id):
                var hero = Profile.Hero.TempHero(data, id.Id, 0, id.Level, id.Awakening, null);
                return isLarge ? cards.CardForHero(hero, track: false) : cards.MediumCardForHero(hero, track: false);
            case LootItemType.Relic when data.Relics.ContainsKey(id.Id):
                return cards.CardForRelic(Profile.Relic.TempRelic(data, id.Id, 0, id.Level), track: false);
            case LootItemType.Scroll when data.Scrolls.TryGetValue(id.Id, out var scroll): return cards.CardForScroll(scroll, id.Amount, track: false);
            case LootItemType.Skin when data.Skins.TryGetValue(id.Id, out var skin): return cards.CardForSkin(skin, track: false);
            case LootItemType.Catalyst when data.Catalysts.TryGetValue(id.Id, out var catalyst):
                return cards.CardForCatalyst(catalyst, id.Amount, track: false);
            case LootItemType.Currency when data.Currencies.TryGetValue(id.Id, out var currency):
                return cards.CardForCurrency(currency, id.Amount, track: false);
            case LootItemType.Gift when data.Gifts.TryGetValue(id.Id, out var gift): return cards.CardForGift(gift, id.Amount, track: false);
            case LootItemType.Crate when data.Crates.TryGetValue(id.Id, out var crate): return cards.CardForCrate(crate, id.Amount, track: false);
            case LootItemType.InboxCampaign when data.InboxCampaigns.TryGetValue(id.Id, out var campaign):
                return cards.CardForInboxCampaign(campaign, id.Amount, track: false);
            default: return null;
        }
    }

    /// <summary>
    /// Returns the details screen of an item, or null if it has none. Its place is "HeroCardDetails", "RelicDetails" and so
    /// on, and gets the id without its first part: "r1_dark_moth/12:2".
    /// </summary>
    /// <param name="profileId">The id of the player's own hero to show.</param>
    public static SceneModel? DetailsOf(string genericCardId, string? profileId = null)
    {
        var kind = GenericCardId.Parse(genericCardId).Kind;
        if (kind == LootItemType.Hero && !string.IsNullOrEmpty(profileId)) return NavigationUtil.ModelForSceneLocation($"OwnHeroDetails/{profileId}");
        var place = kind == LootItemType.Hero ? "HeroCardDetails" : $"{kind}Details";
        return kind is LootItemType.Hero or LootItemType.Relic or LootItemType.Scroll or LootItemType.Skin or LootItemType.Catalyst
            ? NavigationUtil.ModelForSceneLocation($"{place}/{genericCardId[(genericCardId.IndexOf('/', StringComparison.Ordinal) + 1)..]}") : null;
    }

    /// <summary>Opens a details screen, also from within a modal.</summary>
    public static void Open(SceneModel details)
    {
        ModalManager.Instance.ClearAllDismissibleModals();
        SceneManager.Instance.PushScene(details);
    }

    /// <summary>Returns the frame that small cards have for an item.</summary>
    /// <exception cref="KeyNotFoundException">This release doesn't have the item.</exception>
    public static Picture? SmallFrameOf(LootItemType type, string id)
    {
        var data = ConfigManager.Data;
        return type switch
        {
            LootItemType.Catalyst => SmallFrameOf(data.Catalysts.Need(id).RarityId),
            LootItemType.Hero when data.Heroes.Need(id) is var hero => SmallFrameOf(hero.RarityId, hero.CardFrameFamily),
            LootItemType.Relic when data.Relics.Need(id) is var relic => SmallFrameOf(relic.RarityId, relic.CardFrameFamily),
            LootItemType.Scroll => SmallFrameOf(data.Scrolls.Need(id).RarityId),
            LootItemType.Crate => SmallFrameOf(data.Crates.Need(id).RarityId),
            LootItemType.Skin => SmallFrameOf(data.Skins.Need(id).GradeId),
            _ => SmallFrameOf(rarity: 1),
        };
    }

    internal static Picture? SmallFrameOf(int rarity, CardFrameFamily family = CardFrameFamily.Legacy) =>
        CardRarityFrame.Of(family == CardFrameFamily.Equity ? ChromeCardManager.SmallRarityFrameOverrides : ChromeCardManager.SmallRarityFrames, rarity);

    /// <summary>Shows an item in an image for heroes, or in one for all other items. An image of the wrong kind stays empty.</summary>
    public static void ShowPicture(AsyncImage image, bool forHeroes, LootItemType type, string id)
    {
        image.Reset();
        if (forHeroes != (type == LootItemType.Hero)) return;
        var (picture, hero) = GenericCardSmall.PictureOf(new(type, id, 1, 0, null));
        if (hero is not null) image.Setup(hero.BundleId, hero.GetPortraitAssetPath(), AssetType.HeroPortrait);
        else image.Setup(picture);
    }

    /// <summary>Returns the material that a skin adds to the avatar or the frame of cards.</summary>
    internal static Asset? EffectOf(Config.Skin? skin, bool applyToAvatar, bool applyToFrame) =>
        ConfigManager.Data.CardFxs?.GetValueOrDefault(skin?.CardFxId ?? "") is { } effect
            && ((effect.IsAvatarFx && applyToAvatar) || (effect.IsFrameFx && applyToFrame))
            ? ConfigManager.Data.Assets.GetValueOrDefault(effect.AssetId) : null;

    /// <summary>Assigns the icons to the images below an object, and hides the remaining images.</summary>
    internal static void ShowIcons(SceneObject container, IReadOnlyList<Asset?> icons, Color color)
    {
        var images = container.GetAllBelow<AsyncImage>(inactiveToo: true);
        for (var i = 0; i < images.Count; i++)
        {
            images[i].Object.Active = i < icons.Count;
            images[i].SetStartingColor(color);
            images[i].Setup(i < icons.Count ? icons[i] : null);
        }
    }

    /// <summary>Shows the icons that a type of frame has in its corners.</summary>
    internal static void ShowCorners(string? frameTypeId, AsyncImage left, AsyncImage right, Color color)
    {
        var type = ConfigManager.Data.FrameTypes?.GetValueOrDefault(frameTypeId ?? "");
        foreach (var (corner, id) in new[] { (left, type?.LeftIcon), (right, type?.RightIcon) })
        {
            corner.Object.Active = !string.IsNullOrEmpty(id);
            corner.SetStartingColor(color);
            corner.Setup(ConfigManager.Data.Assets.GetValueOrDefault(id ?? ""));
        }
    }

    private sealed class SeenItems
    {
        public ThriftServer.BaseResponse? Response { get; set; }
    }
}
