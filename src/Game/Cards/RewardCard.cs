using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Presents a reward with a large picture and its amount. Heroes and gear have cards of their own.</summary>
public sealed class RewardCard : ItemCard
{
    /// <summary>The name of something that the player never had before.</summary>
    private static readonly Color NewColor = new(1, 0.82f, 0.29f);

    private ItemCard? _ownCard;
    private Color _nameColor;

    /// <summary>Hidden while the reward's own card is shown.</summary>
    [Set] public required SceneObject Face { get; init; }

    [Set] public required AsyncImage Picture { get; init; }
    [Set] public required Label Amount { get; init; }
    [Set] public Label? Display { get; init; }

    /// <summary>The place of the reward's own card.</summary>
    [Set] public SceneObject? CardAnchor { get; init; }

    /// <summary>A badge for something that the player never had before.</summary>
    [Set] public SceneObject? NewSign { get; init; }

    public void Setup(Reward reward, bool isNew = false)
    {
        ReturnOwnCard();
        var hasOwnCard = CardAnchor.IsAlive() && HasOwnCard(reward.Type) && LootUtils.HasCard(reward);
        var ownCard = _ownCard = hasOwnCard ? LootUtils.SmallCardForReward(reward, track: false) : null;
        Face.Active = !ownCard.IsAlive();
        if (ownCard.IsAlive())
        {
            ownCard.Button.Enabled = false;
            ownCard.Rect.SetParentAndFill(CardAnchor!);
            if (reward.ProfileId is { Length: > 0 }) LootUtils.MarkCopy(ownCard, reward);
            // Its own badge marks every hero that the player hasn't viewed yet.
            if (NewSign.IsAlive()) foreach (var badge in ownCard.Object.GetAllBelow<HeroCardNewBadge>(inactiveToo: true)) badge.Object.Active = false;
        }
        var (picture, hero) = GenericCardSmall.PictureOf(new(reward.Type, reward.Id, reward.Amount, 0, null));
        if (hero is not null && Face.Active) Picture.Setup(hero.BundleId, hero.GetPortraitAssetPath(), AssetType.HeroPortrait);
        else Picture.Setup(picture);
        // Heroes and relics come one by one: their amount is the level.
        Amount.Text = Util.Format("{0:N0}", reward.Type is LootItemType.Hero or LootItemType.Relic ? 1 : reward.Amount);
        if (NewSign.IsAlive()) NewSign.Active = isNew;
        if (!Display.IsAlive()) return;
        // These have their name on them.
        Display.Text = ownCard is SkinCard or ScrollCard ? "" : LootUtils.NameOf(reward);
        Display.Color = isNew ? NewColor : _nameColor;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (Display.IsAlive()) _nameColor = Display.Color;
    }

    public override void ResetForPool()
    {
        base.ResetForPool();
        Picture.Reset();
        ReturnOwnCard();
    }

    private void ReturnOwnCard()
    {
        _ownCard.Live()?.Destroy();
        _ownCard = null;
    }

    internal static bool HasOwnCard(LootItemType type) => type is LootItemType.Hero or LootItemType.Relic or LootItemType.Scroll or LootItemType.Skin;
}
