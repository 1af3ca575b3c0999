/*
 * Fills a small card from a text id such as "gift/lantern/3". Setup parses the id, FaceOf looks
 * the item up in the configuration and describes it as a Face, and the rest of Setup copies that
 * Face into the images, the label and the button. PictureOf uses the same lookup for callers that
 * need only the art. An id that can't be parsed or isn't configured gives a Face without art or
 * amount, so the card still gets a frame.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A small card for anything that <see cref="CardUtil.KeyForLoot"/> can name.</summary>
public sealed class GenericCardSmall : ItemCard
{
    [Set] public required Image Frame { get; init; }
    [Set] public required AsyncImage GradeFrame { get; init; }
    [Set] public required AsyncImage Picture { get; init; }
    [Set] public required AsyncImage HeroImage { get; init; }
    [Set] public required ClipBox HeroMask { get; init; }
    [Set] public required Label Display { get; init; }
    [Set] public required Image Scrim { get; init; }
    [Set] public required AsyncImage GemRarity { get; init; }
    [Set] public required AsyncImage LeftIconHolder { get; init; }
    [Set] public required AsyncImage RightIconHolder { get; init; }

    /// <param name="genericCardId">See <see cref="GenericCardId"/>.</param>
    /// <param name="tappable">Whether a tap opens the details screen, if the item has one.</param>
    /// <param name="clipHero">Whether the frame clips the portrait, so that nothing reaches over its edge.</param>
    /// <param name="satisfiedProfileId">The id of the player's own hero to show.</param>
    public void Setup(string genericCardId, bool tappable, bool clipHero = true, bool showAmount = true, string? satisfiedProfileId = null)
    {
        var id = GenericCardId.Parse(genericCardId);
        var face = FaceOf(id, satisfiedProfileId);
        // The id's own label wins, then the stars, then the amount. So "gift/lantern/3" shows its
        // 3 only if showAmount is set, while a configured hero or relic without a label shows
        // stars in either case, and never its level.
        Display.Text = id.Label is { } label
            ? $"{LocalizedString.CreateString(label)}"
            : face.Stars ?? (showAmount && face.IsCounted ? Util.Format("{0:+}", id.Amount) : "");
        // Reads back the text set just above, so it has to stay after it. A card without text gets
        // no scrim.
        Scrim.Enabled = Display.Text != "";
        ShowFrame(face);
        CardUtil.ShowCorners(face.FrameTypeId, LeftIconHolder, RightIconHolder, Color.White);

        (Picture.Object.Active, HeroImage.Object.Active) = (face.Picture is not null, face.Hero is not null);
        // Both images are set up each time, the unused one with nulls, since a Face carries a
        // picture or hero art but not both.
        Picture.Setup(face.Picture);
        HeroMask.Enabled = clipHero;
        HeroImage.Setup(face.Hero?.BundleId, face.Hero?.GetPortraitAssetPath(), AssetType.HeroPortrait);

        var details = tappable ? CardUtil.DetailsOf(genericCardId, satisfiedProfileId) : null;
        // Runs before the handler is set, because an item without details sets none and a reused
        // card must not keep the previous item's.
        Button.Reset();
        if (details is not null) Button.Setup(_ => CardUtil.Open(details));
        // Cards without details can't be pressed, but look the same.
        Button.Enabled = details is not null;
    }

    public override void ResetForPool()
    {
        base.ResetForPool();
        foreach (var image in new[] { Picture, HeroImage, GradeFrame, GemRarity }) image.Reset();
    }

    private void ShowFrame(Face face)
    {
        // For graded items Rarity holds the grade's id, so a skin of grade 4 takes both the small
        // frame and the grade entry for 4. Without an entry the two grade images are hidden.
        var grade = face.IsGraded ? ConfigManager.Data.Grades?.GetValueOrDefault(face.Rarity) : null;
        Frame.Picture = CardUtil.SmallFrameOf(face.Rarity, face.Family);
        (GradeFrame.Object.Active, GemRarity.Object.Active) = (grade is not null, grade is not null);
        // The fallback key is there because a dictionary lookup throws on null, which is what a
        // missing grade or asset id would give.
        GradeFrame.Setup(ConfigManager.Data.Assets.GetValueOrDefault(grade?.GradeFrameAssetId ?? ""));
        GemRarity.Setup(ConfigManager.Data.Assets.GetValueOrDefault(grade?.GradeAssetId ?? ""));
    }

    /// <summary>Returns the picture of an item without a card, or the art of a hero or skin. Both are null for an unknown item.</summary>
    public static (Asset? Picture, HeroAsset? Hero) PictureOf(GenericCardId id) =>
        FaceOf(id, profileId: null) is var face ? (face.Picture, face.Hero) : default;

    /// <summary>
    /// Each case matches only if the id is also in that kind's table. A known kind with an unknown
    /// id therefore ends in the default case, like a kind that isn't handled here.
    /// </summary>
    private static Face FaceOf(GenericCardId id, string? profileId)
    {
        var data = ConfigManager.Data;
        switch (id.Kind)
        {
            // Kinds that name no rarity, as here, take the defaults of Face: rarity 1, the Legacy
            // family and no grade.
            case LootItemType.Currency when data.Currencies.TryGetValue(id.Id, out var currency): return new(currency.LargeAsset ?? currency.Asset);
            case LootItemType.Gift when data.Gifts.TryGetValue(id.Id, out var gift): return new(gift.GiftAsset);
            case LootItemType.Crate when data.Crates.TryGetValue(id.Id, out var crate): return new(crate.IconAsset);
            case LootItemType.InboxCampaign when data.InboxCampaigns.TryGetValue(id.Id, out var campaign):
                return new(data.Assets.GetValueOrDefault(campaign.IconAssetId ?? ""));
            case LootItemType.Scroll when data.Scrolls.TryGetValue(id.Id, out var scroll): return new(scroll.IconAsset, Rarity: scroll.RarityId);
            case LootItemType.Catalyst when data.Catalysts.TryGetValue(id.Id, out var catalyst):
                // A skin shard is ranked by its grade and other catalysts by their rarity, so the
                // value and IsGraded must switch together.
                return new(catalyst.CatalystAsset, Rarity: catalyst.IsSkinShard ? catalyst.GradeId : catalyst.RarityId, IsGraded: catalyst.IsSkinShard,
                    FrameTypeId: catalyst.FrameTypeId);
            case LootItemType.Relic when data.Relics.TryGetValue(id.Id, out var relic):
                return new(relic.IconAsset, Rarity: relic.RarityId, Family: relic.CardFrameFamily, Stars: StarText(relic.RarityId, relic.SuperRarity));
            case LootItemType.Skin when data.Skins.TryGetValue(id.Id, out var skin):
                // Not counted, so a skin's amount stays off the card even when showAmount is set.
                return new(null, data.HeroAssets.GetValueOrDefault(skin.HeroAssetId), skin.GradeId, IsGraded: true,
                    FrameTypeId: skin.FrameTypeId, IsCounted: false);
            case LootItemType.Hero when data.Heroes.TryGetValue(id.Id, out var kind):
                // Finds the skin worn by the player's own hero. Without a player, a matching
                // profile id or a configured skin this is null, and the art falls back to the
                // hero's own id.
                var worn = ProfileManager.Player?.Heroes?.GetValueOrDefault(profileId ?? "") is { HasSkin: true } own
                    ? data.Skins.GetValueOrDefault(own.Skin!)
                    : null;
                return new(null, data.HeroAssets.GetValueOrDefault(worn?.HeroAssetId ?? id.Id), kind.RarityId, kind.CardFrameFamily,
                    Stars: StarText(kind.RarityId, kind.SuperRarity));
            default: return new(null, IsCounted: false);
        }
    }

    /// <summary>
    /// A super rarity of 1 or more replaces the rarity and changes the sprite: 5 and 0 give "5"
    /// with the first sprite, 5 and 2 give "2" with the second.
    /// </summary>
    private static string StarText(int rarity, int superRarity) =>
        superRarity < 1 ? Util.Format("{0}<sprite=1f31f-1f31f>", rarity) : Util.Format("{0}<sprite=1f31f-1f9e1>", superRarity);

    /// <param name="Stars">Shown instead of an amount.</param>
    private sealed record Face(
        Asset? Picture, HeroAsset? Hero = null, int Rarity = 1, CardFrameFamily Family = CardFrameFamily.Legacy, bool IsGraded = false,
        string? FrameTypeId = null, string? Stars = null, bool IsCounted = true);
}
