using System.Reflection;
using QV.Config;
using QV.Wire;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV.Content;

/// <summary>
/// Finds mismatches between templates and the records that fill them: undefined symbols, unknown ids,
/// pictures that are not loaded in time, gems without a picture, and missions without a place on their map.
/// </summary>
public sealed class TemplateCheck
{
    /// <summary>The prefixes of the members that name a template with its view on the outermost object.</summary>
    private static readonly string[] Parts =
    [
        "", "AutoDust", "BoxButtons", "Craft", "Details", "EndMessage", "EquipFx", "HeroBackground", "List", "Map", "Modal", "Node", "Overlay", "Popover",
        "RevealFx", "Show", "ShowFX", "SoloBattlePrepHeader", "StartMessage", "Totem",
    ];

    private readonly Data _data;
    private readonly SceneObject _templateParent;
    private readonly Dictionary<string, SceneObject> _objects = [];
    private readonly Dictionary<string, Assets> _bundles = Downloads.Open(World.Current.Service<Assets>());

    private TemplateCheck(World world, Data data)
    {
        _data = data;
        // The parent is inactive, so that the templates don't run.
        _templateParent = new SceneObject("Templates", world.PersistentScene.Root, layout: true) { Active = false };
    }

    /// <param name="bucket">
    /// Checks only the records of this test bucket, which has been applied to the data. If null, checks all records outside of test buckets.
    /// </param>
    public static List<string> Run(World world, Data data, TestBucket? bucket = null)
    {
        var check = new TemplateCheck(world, data);
        var records = Members.Walk(bucket ?? (Record)data).Where(static entry => !entry.Place.StartsWith(nameof(data.TestBuckets), StringComparison.Ordinal));
        var problems = records.SelectMany(entry => check.TryCheck(entry.Place, entry.Record)).Distinct().ToList();
        check._templateParent.Destroy();
        return problems;
    }

    private IEnumerable<string> TryCheck(string place, Record record)
    {
        try { return [.. Check(place, record), .. CheckLocations(place, record), .. CheckViews(place, record)]; }
        catch (BrokenFileException error) { return error.Problems.Select(static problem => $"{problem}"); }
        // The asset is something else, such as a picture.
        catch (FileNotFoundException error) { return [$"{place}: {error.Message}"]; }
    }

    /// <summary>Checks every record that names a template and the symbols that fill it.</summary>
    private IEnumerable<string> Check(string place, Record record)
    {
        if (record is TemplatePrefetch entry) return FindProblem(entry) is { } wrong ? [$"{place}: {wrong}"] : [];
        if (record is GemType gem) return FindProblem(gem) is { } lost ? [$"{place}: {lost}"] : [];
        if (record is Region region && FindProblem(region) is { } crowded) return [$"{place}: {crowded}"];
        if (record is VipBenefitDisplay level) return Check(place, _data.VipSettings.VipBenefitsListAssetId, level.TemplateIds, level.TemplatePrefetch);
        // Only a running game can tell the symbols of a guild war.
        if (record is GuildWarActivity) return [];
        return Parts.SelectMany(part => Check(place, record, part));
    }

    /// <summary>
    /// Checks what records bring for their screens. Players can buy a pack or awaken a hero although the views are wrong, but see nothing of it; a prompt
    /// without its layout never opens, and neither does a list with a wrong row, a leaderboard whose ribbon has no banner, or the map if an activity has
    /// the totem of another kind.
    /// </summary>
    private IEnumerable<string> CheckViews(string place, Record record)
    {
        return record switch
        {
            Config.UserPrompt { LayoutAssetId: "" } => [$"{place}: it needs a layout"],
            Config.UserPrompt prompt => Missing(prompt.LayoutAssetId, static view => view.Get<UserPrompt>()),
            HeroSettings heroes => new[] { heroes.HeroAwakenAnimationAssetId, heroes.HeroBuybackAnimationAssetId }.SelectMany(Celebration),
            HeroEvolutionRecipe recipe => Celebration(recipe.RevealFxAssetId),
            RaidBoss boss =>
                new[] { boss.ListAssetId, boss.DetailsAssetId }.SelectMany(id => Missing(id, static view => view.Get<RaidBossInstanceViewAnimator>())),
            MultiBoss series => Missing(series.DetailsAssetId, static view => view.Get<RaidBossInstanceView>()),
            RaidBossActivity activity =>
            [
                .. Totem<RaidBossActivityView>(activity.TotemAssetId),
                .. Missing(activity.ParticipantRowAssetId, static view => view.Get<RaidBossParticipantView>()),
            ],
            GuildWarActivity war => Totem<GuildWarActivityView>(war.TotemAssetId),
            Config.World world => Totem<WorldView>(world.TotemAssetId),
            AllyMission errand => Totem<AllyMissionView>(errand.TotemAssetId),
            DungeonQuest dungeon =>
            [
                .. Totem<DungeonQuestView>(dungeon.TotemAssetId),
                .. Missing(dungeon.AssetId, static view => view.GetBelow<DungeonQuestSectionHeader>(inactiveToo: true)),
                .. Missing(dungeon.MissionRowAssetId, static view => view.Get<DungeonQuestMissionRow>()),
            ],
            Mission mission =>
            [
                .. Missing(mission.NodeAssetId, static view => view.Get<TemplateAssetView>()),
                .. Missing(mission.MissionRowAssetId, static view => view.Get<DungeonQuestMissionRow>()),
            ],
            Region region => Missing(region.OverlayAssetId, static view => view.Get<TemplateAssetView>()),
            Skin skin => Missing(skin.DetailsAssetId, static view => view.Get<TemplateSkinView>()),
            SkinSettings usual => Missing(usual.DefaultSkinDetailsAssetId, static view => view.Get<TemplateSkinView>()),
            ActivityMapBackground layer => Missing(layer.AssetId, static view => view.Get<TemplateAssetView>()),
            InboxCampaign campaign =>
            [
                .. Missing(campaign.AssetId, static view => view.Get<InboxCampaignView>()),
                .. Missing(campaign.ModalAssetId, static view => view.Get<ClaimResponseView>()),
            ],
            VipPrefab message => Missing(message.AssetId, static view => view.Get<VipInfoView>()),
            VipSettings vip => Missing(vip.VipBenefitsListAssetId, static view => view.Get<VipInfoView>()),
            MessageCenterSettings news =>
                from id in (news.MessageItems ?? []).Append(news.SectionBannerPrefabId)
                from problem in Missing(_data.TemplatePrefabs.GetValueOrDefault(id ?? "")?.AssetId, static view => view.Get<TemplateAssetView>())
                select problem,
            ILeaderboardRibbon { SubchildBannerAssetId: { Length: > 0 } name } ribbon
                when _data.Assets.GetValueOrDefault(ribbon.BannerAssetId) is { } banners =>
                ObjectOf(banners).Children.Any(banner => banner.Name == name) ? [] : [$"{place}: {banners.GetAssetPath()} has no banner \"{name}\""],
            GachaOffer offer =>
            [
                .. Missing(offer.DetailBannerAssetId, static view => view.Get<GachaOfferView>()),
                .. Missing(AnimationOf(offer), static view => view.Get<GachaPackView>()),
                .. Missing(offer.BoxButtonsAssetId, static view => view.GetBelow<GachaRevealButtons>(inactiveToo: true)),
                .. Check(place, offer.DetailBannerAssetId, offer.TemplateIds, offer.TemplatePrefetch),
            ],
            _ => [],
        };

        string? AnimationOf(GachaOffer offer) =>
            offer.AnimAssetId is { Length: > 0 } own ? own : _data.GachaPacks.GetValueOrDefault(offer.GachaPackIds.FirstOrDefault() ?? "")?.AssetForAnimId;

        IEnumerable<string> Totem<T>(string id) where T : Component => Missing(id, static view => view.Get<T>());

        IEnumerable<string> Celebration(string? id) => Missing(id, static view => view.Get<CardCelebrationView>());

        IEnumerable<string> Missing<T>(string? id, Func<SceneObject, T?> find) where T : Component =>
            _data.Assets.GetValueOrDefault(id ?? "") is { } file && find(ObjectOf(file)) is null
                ? [$"{place}: {file.GetAssetPath()} has no {typeof(T).Name}"] : [];
    }

    /// <summary>Checks the members that name a place, such as infoSceneLocation, or a page, such as termsOfServiceUrl.</summary>
    private IEnumerable<string> CheckLocations(string place, Record record) =>
        from field in record.Shape.Fields
        from type in new[] { TemplateSymbolType.SceneLocation, TemplateSymbolType.URL }
        where field.Member.EndsWith($"{type}", StringComparison.OrdinalIgnoreCase)
        let text = record[field.Member] as string
        // In a URL, what follows is for the page.
        let location = type == TemplateSymbolType.URL ? text?.Split('?', '{')[0] : text
        where !string.IsNullOrEmpty(location)
        let problem = SymbolCheck.FindProblem(_data, type, location)
        where problem is not null
        select $"{place}.{field.Member}: {problem}";

    /// <param name="part">The prefix of the member names, such as that for the card of a recipe.</param>
    private IEnumerable<string> Check(string place, Record record, string part)
    {
        if (!record.TryGet($"{part}AssetId", out var asset) || !record.TryGet($"{part}TemplateIds", out var ids)
            || asset is not string { Length: > 0 } id || ids is not List<string> templates)
            return [];
        record.TryGet($"{part}TemplatePrefetch", out var prefetch);
        return Check(place, id, templates, prefetch as List<TemplatePrefetch>);
    }

    private IEnumerable<string> Check(string place, string assetId, List<string> templates, List<TemplatePrefetch>? prefetch)
    {
        if (!_data.Assets.TryGetValue(assetId, out var file)) return [];
        var sceneObject = ObjectOf(file);
        if (sceneObject.Get<TemplateAssetView>() is not { } view)
            return templates.Exists(template => _data.Templates.GetValueOrDefault(template) is { Count: > 0 })
                ? [$"{place}: {file.GetAssetPath()} has no TemplateAssetView at its top"] : [];

        return Check(view, templates, Loaded(prefetch)).Select(problem => $"{place}: {problem}");
    }

    private IEnumerable<string> Check(TemplateAssetView view, List<string> templates, HashSet<string> loaded)
    {
        // Symbols that code provides have no text here.
        var texts = new Dictionary<string, string?>();
        foreach (var replacement in templates.SelectMany(id => _data.Templates.GetValueOrDefault(id) ?? []))
            texts[replacement.SymbolId] = replacement.GetReplacement();
        var taken = new List<string>();
        view.PromiseImplicits((_, name) =>
        {
            if (!texts.TryAdd(name, null)) taken.Add(name);
        });
        foreach (var name in taken) yield return $"{name} is a word of {view.GetType().Name}; no template can define it";
        var extensions = view.Object.Components.OfType<ITemplateExtension>().ToList();
        foreach (var extension in extensions) extension.PromiseImplicits((_, name) => texts[name] = null);
        var required = new List<string>();
        foreach (var extension in extensions) extension.DependentSymbols((_, name) => required.Add(name));
        foreach (var name in required)
            if (!texts.ContainsKey(name)) yield return $"a script asks for {{{name}}}, which nobody defines{Guess.For(name, texts.Keys)}";

        foreach (var element in view.Object.GetAllBelow<Component>(inactiveToo: true))
        {
            foreach (var (literals, symbols) in Symbols(element))
            {
                foreach (var (_, name) in symbols)
                {
                    if (texts.ContainsKey(name)) continue;
                    var guess = Guess.For(name, texts.Keys);
                    yield return $"{element.GetType().Name} on \"{element.Object.Name}\" asks for {{{name}}}, which nobody defines{guess}";
                }
                foreach (var (type, value) in literals.Concat(symbols.Select(symbol => (symbol.Type, texts.GetValueOrDefault(symbol.Name) ?? ""))))
                    if (value != "" && FindProblem(element, type, value, loaded) is { } problem)
                        yield return $"{element.GetType().Name} on \"{element.Object.Name}\": {problem}";
            }
        }
    }

    private Assets AssetsOf(Asset file) => string.IsNullOrEmpty(file.BundleId) ? World.Current.Service<Assets>() : _bundles[file.BundleId];

    /// <summary>Returns the literals and the symbols of each member that can have them.</summary>
    internal static IEnumerable<(HashSet<(TemplateSymbolType Type, string Value)>, HashSet<(TemplateSymbolType Type, string Name)>)> Symbols(Component element)
    {
        var texts = from property in element.GetType().GetProperties()
                    let attribute = property.GetCustomAttribute<TemplateSymbolAttribute>()
                    where attribute is not null
                    select (attribute, (string)property.GetValue(element)!);
        if (element is TemplateAssetText text) texts = [(new(TemplateSymbolType.String), text.OriginalText)];
        // There is no symbol type for music.
        if (element is TemplateAssetMusic music) texts = [(new(TemplateSymbolType.Dynamic), music.MusicAssetId)];
        if (element is TemplateButtonEquipSkin skin)
            texts = [(new(TemplateSymbolType.SkinCard), skin.SkinId), (new(TemplateSymbolType.StringPrimitive), skin.HeroId)];
        if (element is IAPPriceText price) texts = [(new(TemplateSymbolType.IAPProduct), price.OriginalText)];
        foreach (var (attribute, value) in texts)
        {
            var (literals, symbols) = (new HashSet<(TemplateSymbolType, string)>(), new HashSet<(TemplateSymbolType, string)>());
            TemplateUtilities.ParseAttribute(attribute, value, literals, symbols);
            yield return (literals, symbols);
        }
    }

    /// <returns>The problem; null if the value is valid.</returns>
    private string? FindProblem(Component element, TemplateSymbolType type, string value, HashSet<string> loaded) =>
        FindProblem(_data, element, type, value)
        // These elements load their art themselves.
        ?? (element is not TemplateHeroArt && AssetsShownAtOnce(type, value).FirstOrDefault(id => !loaded.Contains(id)) is { } missing
            ? $"\"{missing}\" is not in the prefetch list" : null);

    internal static string? FindProblem(Data data, Component element, TemplateSymbolType type, string value) => element switch
    {
        TemplateAssetMusic => SymbolCheck.Find(data.MusicAssets, value),
        // It compares leaderboards of players or of guilds.
        LeaderboardWidgetScoreCompareVisibility => SymbolCheck.FindInAny(value, data.Leaderboards, data.GuildLeaderboards),
        _ => SymbolCheck.FindProblem(data, type, value),
    };

    /// <summary>Returns the assets that an element shows without waiting for them.</summary>
    private IEnumerable<string> AssetsShownAtOnce(TemplateSymbolType type, string value) => type switch
    {
        TemplateSymbolType.Sprite or TemplateSymbolType.FontMaterial or TemplateSymbolType.Skeleton or TemplateSymbolType.Prefab
            or TemplateSymbolType.HeroSkeleton or TemplateSymbolType.HeroSkeletonAndAmbientFX => [value],
        TemplateSymbolType.TemplatePrefab or TemplateSymbolType.TemplatePrefabList =>
            TemplateUtilities.StringToStringList(value).Select(id => _data.TemplatePrefabs[id].AssetId),
        TemplateSymbolType.CurrencyIconSmall => [_data.Currencies[value].SmallAssetId],
        TemplateSymbolType.CurrencyIconLarge => [_data.Currencies[value].LargeAssetId],
        TemplateSymbolType.CostCurrencyImageOffer when CurrencyOf(value) is { } currency => [currency.SmallAssetId],
        TemplateSymbolType.CostCurrencyImageLargeOffer when CurrencyOf(value) is { } currency => [currency.LargeAssetId],
        _ => [],
    };

    private Currency? CurrencyOf(string offerId) => _data.Currencies.GetValueOrDefault(
        _data.CardOffers.GetValueOrDefault(offerId)?.CurrencyId ?? _data.GachaOffers.GetValueOrDefault(offerId)?.CurrencyId
            ?? _data.InboxCampaignOffers?.GetValueOrDefault(offerId)?.CurrencyId ?? "");

    /// <returns>The problem; null if the gem has a picture.</returns>
    private string? FindProblem(GemType gem) =>
        ObjectOf(gem.GemPackAsset).Get<GemPack2>() is not { } pack ? $"{gem.GemPackAssetId} has no GemPack2 at its top"
        : pack.TemplateMap.ContainsKey(gem.GemPackKey) ? null
        : $"there is no \"{gem.GemPackKey}\" in {gem.GemPackAssetId}{Guess.For(gem.GemPackKey, pack.TemplateMap.Keys)}";

    /// <returns>The problem; null if the map has a place for each mission. Others could not be reached.</returns>
    private string? FindProblem(Region region)
    {
        if (!_data.Assets.TryGetValue(region.MapAssetId, out var file)) return null;
        var places = ObjectOf(file).Components.Sum(static component => component switch
        {
            RegionMap map => map.ButtonAnchorsRoot.Object.Children.Count,
            QuestMap map => map.ButtonAnchorsRoot.Object.Children.Count,
            _ => 0,
        });
        var missions = _data.RegionMissionIdsLookup[region.RegionId].MissionIds.Count(id => _data.Missions[id].DisplayOrder >= 0);
        return places < missions ? $"{region.MapAssetId} has {places} places for {missions} missions" : null;
    }

    private SceneObject ObjectOf(Asset file)
    {
        if (!_objects.TryGetValue(file.AssetId, out var created))
            _objects[file.AssetId] = created = AssetsOf(file).Get<ObjectTemplate>(file.GetAssetPath()).Make(_templateParent);
        return created;
    }

    /// <returns>The problem; null if the asset can be loaded in advance.</returns>
    private string? FindProblem(TemplatePrefetch entry) => entry.Type switch
    {
        TemplateSymbolType.FontMaterial or TemplateSymbolType.Prefab or TemplateSymbolType.Sprite or TemplateSymbolType.Skeleton
            or TemplateSymbolType.TemplatePrefab or TemplateSymbolType.HeroSkeleton or TemplateSymbolType.HeroSkeletonAndAmbientFX
            or TemplateSymbolType.CurrencyIconSmall or TemplateSymbolType.CurrencyIconLarge or TemplateSymbolType.StoreFront
            or TemplateSymbolType.StoreFrontGatedPrefetch or TemplateSymbolType.ShowcaseList or TemplateSymbolType.CostCurrencyImageOffer
            or TemplateSymbolType.CostCurrencyImageLargeOffer => SymbolCheck.FindProblem(_data, entry.Type, entry.Id),
        _ => $"{entry.Type} can't be loaded ahead",
    };

    /// <summary>Returns the assets that are loaded when the template is set up.</summary>
    private HashSet<string> Loaded(List<TemplatePrefetch>? prefetch)
    {
        var loaded = new HashSet<string>();
        var waiting = new Queue<TemplatePrefetch>(prefetch ?? []);
        while (waiting.TryDequeue(out var entry))
        {
            if (entry.Type == TemplateSymbolType.TemplatePrefab && _data.TemplatePrefabs.TryGetValue(entry.Id, out var prefab))
            {
                if (!loaded.Add(entry.Id)) continue;
                loaded.Add(prefab.AssetId);
                foreach (var inner in prefab.TemplatePrefetch ?? []) waiting.Enqueue(inner);
            }
            else loaded.Add(entry.Type switch
            {
                TemplateSymbolType.CurrencyIconSmall => _data.Currencies.GetValueOrDefault(entry.Id)?.SmallAssetId ?? "",
                TemplateSymbolType.CurrencyIconLarge => _data.Currencies.GetValueOrDefault(entry.Id)?.LargeAssetId ?? "",
                TemplateSymbolType.CostCurrencyImageOffer => CurrencyOf(entry.Id)?.SmallAssetId ?? "",
                TemplateSymbolType.CostCurrencyImageLargeOffer => CurrencyOf(entry.Id)?.LargeAssetId ?? "",
                _ => entry.Id,
            });
        }
        return loaded;
    }
}
