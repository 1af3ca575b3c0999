using System.Globalization;
using System.Numerics;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>A row of the gallery that shows an element for templates as a view of the configuration would.</summary>
public sealed class ElementSample : Component, ISimpleScrollDataSource
{
    /// <summary>The kinds of record that a screen passes to the components below it.</summary>
    public enum Kind
    {
        None, Mission, MissionItem, DungeonMission, Dungeon, Link, GuildWar, Product, Message, Banner, Relic, Scroll, Gift, StoreLink, CampaignOffer, StoreItem,
        Catalyst, Currency, Hero, Affinity, Bar, Gem, Skill, SkillPart, Pages, Prize, Defenders, Favor,
    }

    /// <summary>The parent of the element.</summary>
    [Set] public required SceneObject Stage { get; init; }

    [Set] public Kind Record { get; init; }

    [Set] public string RecordId { get; init; } = "";

    /// <summary>What to load first, as in a list of prefetches: "CurrencyIconLarge gold, HeroSkeleton r1_dark_moth".</summary>
    [Set] public string Needs { get; init; } = "";

    private static Data Data => ConfigManager.Data;

    public void Prefetch(AssetLoader loader) => TemplateUtilities.PrefetchAssets(loader,
        Needs.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(static need => need.Split(' '))
            .Select(static need => new TemplatePrefetch(EnumUtils.Parse<TemplateSymbolType>(need[0]), need[1])));

    public void Show(AssetLoader loader)
    {
        switch (Record)
        {
            case Kind.None: Stage.GetOrAdd<TemplateAssetView>().Setup(loader, []); break;
            case Kind.Mission: Find<MissionBanner>().Setup(Data.Missions[RecordId]); break;
            case Kind.MissionItem:
                var mission = Data.Missions[RecordId];
                Find<MissionBannerItem>().LoadWithMission(mission, mission.IsUnlocked(),
                    World.Service<Assets>().Get<Picture>(mission.AffinityId.GetIconAsset()!.GetAssetPath()));
                break;
            case Kind.DungeonMission: Find<DungeonQuestMissionCell>().Setup(Data.Missions[RecordId]); break;
            case Kind.Dungeon: Pass(Data.DungeonQuests[RecordId], loader); break;
            case Kind.Link: Find<SocialLinkCard>().Setup(Data.SocialLinks[RecordId], loader); break;
            case Kind.GuildWar:
                var season = new Profile.GuildWarInfo(RecordId, Profile.GuildWarInfoState.NotStarted, DateTimeUTC.Epoc, "", false, false, []);
                season.Setup(Data);
                Find<GuildWarInfoView>().Setup(season, loader, []);
                break;
            case Kind.Product: Find<StoreProductInstanceView>().Setup(Data.StoreProducts[RecordId], loader, []); break;
            case Kind.Message: Find<PopupMessageView>().Setup(Data.PopupMessages[RecordId], loader, []); break;
            case Kind.Banner: Find<MainMenuBannerView>().Setup(Data.MainMenuBanners[RecordId], loader, []); break;
            case Kind.Relic: Find<RelicCard>().Setup(Profile.Relic.TempRelic(Data, RecordId, 0, 0), this, showScrim: false); break;
            case Kind.Scroll: Find<ScrollCard>().Setup(Data.Scrolls[RecordId], this, 1, showScrim: false); break;
            case Kind.Gift: Find<GiftCard>().Setup(Data.Gifts[RecordId], this, 1, isReceived: true, showScrim: false); break;
            case Kind.Catalyst: Find<CatalystCard>().Setup(Data.Catalysts[RecordId], this, 7, 10, showScrim: false); break;
            case Kind.Currency: Find<CurrencyCard>().Setup(Data.Currencies[RecordId], this, 1500, showScrim: false); break;
            case Kind.StoreLink: Find<StoreLinkTemplateView>().Setup(new() { StoreId = RecordId }, loader, []); break;
            case Kind.CampaignOffer: Find<InboxCampaignOfferView>().Setup(Data.InboxCampaignOffers![RecordId], loader, []); break;
            case Kind.Hero: Find<BattleHeroAvatar>().Configure(Profile.Hero.TempHero(Data, RecordId, 0, 0, 0, null)); break;
            case Kind.Affinity: Find<AffinityRendererMaterial>().SetAffinityMaterial(EnumUtils.Parse<AffinityID>(RecordId)); break;
            case Kind.Bar:
                var numbers = RecordId.Split('/');
                Find<TemplateAssetBleedBarWrapper>().Setup(new(Util.ParseFloat(numbers[0]), Util.ParseFloat(numbers[1])), loader, []);
                break;
            case Kind.Gem:
                var rank = int.Parse(RecordId, CultureInfo.InvariantCulture);
                foreach (var affinity in Data.Affinities.Keys) Find<GemPack>().GetGem(affinity, rank).Active = true;
                break;
            case Kind.Skill:
                var owner = new BattleTeamHero(Data, Profile.Hero.TempHero(Data, RecordId, 0, 11, 0, null), isLeader: false, isHelper: false);
                owner.CreateSkills([]);
                var icon = World.Service<Assets>().Get<Picture>("pictures/icons/affinity_fire");
                foreach (var status in Stage.GetAllBelow<SkillStatus>())
                    SkillStatus.Prepare(status, owner.ActiveSkill!, new() { ["sprite"] = icon });
                break;
            case Kind.SkillPart:
                foreach (var part in Stage.GetAllBelow<SkillAffinityView>(inactiveToo: true)) part.SetAffinity(EnumUtils.Parse<AffinityID>(RecordId));
                break;
            case Kind.Prize:
                // The machine has started with the page. It has to start again after the setup, as in a pack.
                var effect = Find<GachaRevealFX>();
                effect.Object.Active = false;
                effect.Setup(new(new(RecordId, LootItemType.Hero, 0), IsBest: true, Data.LootBoxGroups.GetAt(0).Value, ""));
                effect.Object.Active = true;
                break;
            case Kind.Pages:
                Find<CardPager>().Setup(this, buffer: 1);
                Find<CardPager>().SetupAtIndex(0);
                break;
            case Kind.Defenders:
                var defenders = new Profile.DefenderTeamInfo([.. ProfileManager.Player.Heroes!.Keys.Take(3)], []);
                defenders.Setup(ProfileManager.Player);
                Find<DefenderTeamInfoView>().Setup(defenders, loader, []);
                break;
            case Kind.Favor:
                var wheel = Find<FortunesFavorView>();
                wheel.ShowInitial();
                var spin = new FortunesFavorSpin("", "", [0, 10], 1, 1, nextSpinAvailable: true, spinCount: 1, FortunesFavorSpinType.Fusion, "", true)
                {
                    NextSpinCurrencyId = Data.Settings.HardCurrencyId, NextSpinCurrencyAmount = 20,
                };
                wheel.AcceptButton.Setup(_ => wheel.Show(spin));
                break;
            case Kind.StoreItem: Find<TemplateStoreItemView>().Setup(new(StoreInventoryItem.ForOffer(Data, RecordId)!, null), loader, []); break;
        }
    }

    // The pages of a pager show the heroes of the game.
    int ISimpleScrollDataSource.NumberOfItems(SceneObject container) => Data.Heroes.Count;
    Vector2 ISimpleScrollDataSource.SizeForItem(SceneObject container, int index) => container.Rect.Size;
    void ISimpleScrollDataSource.RecycleItem(SceneObject container, int index, SceneObject obj) => PoolableObject.Release(obj);

    SceneObject ISimpleScrollDataSource.Item(SceneObject container, int index) =>
        ChromeManager.Instance.Cards.MediumCardForHero(Profile.Hero.TempHero(Data, Data.Heroes.Keys.ElementAt(index), 0, 0, 0, null)).Object;

    private T Find<T>() where T : Component =>
        Stage.GetBelow<T>(inactiveToo: true) ?? throw new InvalidOperationException($"\"{Object.Path}\" has no {typeof(T).Name}");

    private void Pass<T>(T record, AssetLoader loader) where T : class
    {
        foreach (var element in Stage.GetAllBelow<TemplateAssetElement<T>>(inactiveToo: true)) element.Setup(record, loader, new LiteralTemplateSource());
    }
}
