using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A thing that one can have, on a card that lists use again: its picture, and how much of it there is.</summary>
public abstract class ItemCard : PoolableObject
{
    private static readonly Color ScrimColor = new(0.5f, 0.5f, 0.5f);

    public DarkenButton Button => Object.Need<DarkenButton>();

    private AsyncImage Picture => Object.GetBelow<AsyncImage>(inactiveToo: true)!;
    private Label Amount => Object.GetBelow<Label>(inactiveToo: true)!;

    public override void ResetForPool()
    {
        Button.Reset();
        Picture.Reset();
        Amount.Text = "";
    }

    /// <param name="showScrim">Darker, for what can't be chosen.</param>
    protected void Show(string? assetId, string amount, bool showScrim)
    {
        Show(amount, showScrim);
        Picture.Setup(assetId is null ? null : ConfigManager.Data.Assets.GetValueOrDefault(assetId));
    }

    protected void ShowHero(string heroAssetId, string amount, bool showScrim)
    {
        Show(amount, showScrim);
        var asset = ConfigManager.Data.HeroAssets.GetValueOrDefault(heroAssetId);
        Picture.Setup(asset?.BundleId, asset?.GetPortraitAssetPath());
    }

    protected static string AmountText(double amount) => Util.Format("{0:+}", amount);

    private void Show(string amount, bool showScrim)
    {
        Amount.Text = amount;
        Picture.SetStartingColor(showScrim ? ScrimColor : Color.White);
    }
}

public sealed class CatalystCard : ItemCard
{
    /// <param name="requiredAmount">0 where nothing is asked for.</param>
    public void Setup(Catalyst catalyst, Component source, long amount, long requiredAmount, bool showScrim) =>
        Show(catalyst.IconAssetId, requiredAmount >= 1 ? Util.Format("{0:N0}/{1:N0}", amount, requiredAmount) : Util.Format("{0:N0}", amount), showScrim);
}

public sealed class CrateCard : ItemCard
{
    public void Setup(Crate crate, Component source, double amount, bool showScrim) => Show(crate.IconAssetId, AmountText(amount), showScrim);
}

public sealed class CurrencyCard : ItemCard
{
    public void Setup(Currency currency, Component source, double amount, bool showScrim) => Show(currency.SmallAssetId, AmountText(amount), showScrim);
}

public sealed class GiftCard : ItemCard
{
    public void Setup(Gift gift, Component source, double amount, bool isReceived, bool showScrim) => Show(gift.IconAssetId, AmountText(amount), showScrim);
}

public sealed class HeroCard : ItemCard
{
    public Profile.Hero? LastConfiguredHero { get; private set; }

    public void Setup(Profile.Hero hero, Component source, bool showScrim, bool showSkin)
    {
        LastConfiguredHero = hero;
        ShowHero(hero.ConfigHeroId, "", showScrim);
    }
}

public sealed class InboxCampaignCard : ItemCard
{
    public void Setup(InboxCampaign campaign, Component source, double amount, bool showScrim) => Show(campaign.IconAssetId, AmountText(amount), showScrim);
}

public sealed class RelicCard : ItemCard
{
    public Profile.Relic? LastConfiguredRelic { get; private set; }

    public void Setup(Profile.Relic relic, Component source, bool showScrim)
    {
        LastConfiguredRelic = relic;
        Show(ConfigManager.Data.Relics.GetValueOrDefault(relic.ConfigRelicId)?.IconAssetId, "", showScrim);
    }
}

public sealed class ScrollCard : ItemCard
{
    public Scroll? LastConfiguredScroll { get; private set; }
    public long LastConfiguredAmount { get; private set; }

    public void Setup(Scroll scroll, Component source, long amount, bool showScrim)
    {
        (LastConfiguredScroll, LastConfiguredAmount) = (scroll, amount);
        Show(scroll.IconAssetId, AmountText(amount), showScrim);
    }
}

public sealed class SkinCard : ItemCard
{
    public Skin? LastConfiguredSkin { get; private set; }

    public void Setup(Skin skin, Component source, bool showScrim)
    {
        LastConfiguredSkin = skin;
        ShowHero(skin.HeroAssetId, "", showScrim);
    }
}

/// <summary>For anything that <see cref="CardUtil.KeyForLoot"/> can name.</summary>
public sealed class GenericCardSmall : ItemCard
{
    /// <param name="genericCardId">A star before it means nothing here.</param>
    public void Setup(string genericCardId, bool tappable, bool showAmount)
    {
        if (genericCardId.TrimStart('*').Split('/') is not [var kind, var id, var amount, ..] || !long.TryParse(amount.Split(':')[0], out var count))
            throw new FormatException($"\"{genericCardId}\" names no card; write it like gift/lantern/3");
        var (data, text) = (ConfigManager.Data, showAmount ? AmountText(count) : "");
        Button.Disabled = !tappable;
        switch (Enum.Parse<LootItemType>(kind.Split(':')[0], ignoreCase: true))
        {
            case LootItemType.Hero: ShowHero(id, "", showScrim: false); break;
            case LootItemType.Skin: ShowHero(data.Skins[id].HeroAssetId, "", showScrim: false); break;
            case LootItemType.Relic: Show(data.Relics[id].IconAssetId, "", showScrim: false); break;
            case LootItemType.Catalyst: Show(data.Catalysts[id].IconAssetId, text, showScrim: false); break;
            case LootItemType.Currency: Show(data.Currencies[id].SmallAssetId, text, showScrim: false); break;
            case LootItemType.Gift: Show(data.Gifts[id].IconAssetId, text, showScrim: false); break;
            case LootItemType.Scroll: Show(data.Scrolls[id].IconAssetId, text, showScrim: false); break;
            case LootItemType.Crate: Show(data.Crates[id].IconAssetId, text, showScrim: false); break;
            case LootItemType.InboxCampaign: Show(data.InboxCampaigns[id].IconAssetId, text, showScrim: false); break;
        }
    }
}
