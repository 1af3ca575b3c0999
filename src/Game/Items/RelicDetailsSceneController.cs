using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Pages through relics and gambits: their effects, their sources, and the available actions.</summary>
public sealed partial class RelicDetailsSceneController : SceneController<RelicDetailsSceneModel>, IStaticLocalizer
{
    internal static readonly LocalizedString
        RELIC_DETAILS_TITLE = LocalizedString.Create("RELIC_DETAILS_TITLE", "Relic Details"),
        GAMBIT_DETAILS_TITLE = LocalizedString.CreateString("Gambit Details");

    private static readonly LocalizedString
        RELIC_EFFECTS = LocalizedString.Create("RELIC_EFFECTS", "Relic Effects"),
        RELIC_SITUATION = LocalizedString.Create("RELIC_SITUATION", "Relic Situation"),
        RELIC_TARGET = LocalizedString.Create("RELIC_TARGET", "Relic Target"),
        GAMBIT_ACTIVE_SKILL = LocalizedString.CreateString("Gambit Active Skill"),
        GAMBIT_PASSIVE_SKILLS = LocalizedString.CreateString("Gambit Passive Skills"),
        GAMBIT_SITUATION = LocalizedString.CreateString("Gambit Situation"),
        GAMBIT_TARGET = LocalizedString.CreateString("Gambit Target"),
        RELIC_INSTANT_BUY = LocalizedString.Create("RELIC_INSTANT_BUY", "Relic Offers"),
        RELIC_GACHA_PACKS = LocalizedString.Create("RELIC_GACHA_PACKS", "Pack Offers"),
        RELIC_INSTANT_BUY_DESCRIPTION = LocalizedString.Create("RELIC_INSTANT_BUY_DESCRIPTION", "This Relic is available in these store offers"),
        RELIC_GACHA_PACKS_DESCRIPTION = LocalizedString.Create("RELIC_GACHA_PACKS_DESCRIPTION", "Chance to earn this Relic in these packs"),
        GAMBIT_INSTANT_BUY = LocalizedString.CreateString("Gambit Offers"),
        GAMBIT_INSTANT_BUY_DESCRIPTION = LocalizedString.CreateString("This Gambit is available in these store offers"),
        GAMBIT_GACHA_PACKS_DESCRIPTION = LocalizedString.CreateString("Chance to earn this Gambit in these packs");

    /// <summary>Waits for the next change of the offers.</summary>
    private Routine? _whereToFindRefreshRoutine;

    private bool _setupDone;

    [Set] public required ItemPages Pages { get; init; }

    private SectionTable Sections => Pages.Sections;

    private static Data Data => ConfigManager.Data;
    private static Player Player => ProfileManager.Player;

    /// <summary>Sample data: the player's relics, or all relics.</summary>
    public override SceneModel DebugSceneModel() => new RelicDetailsSceneModel
    {
        IsOwned = Player.Relics is { Count: > 0 },
        Relics = Player.Relics is { Count: > 0 } owned
            ? [.. owned.Values]
            : [.. Data.Relics.Keys.Select(static id => Profile.Relic.TempRelic(Data, id, 40, 13))],
        BottomButtons = [RelicDetailsSceneModel.ButtonType.PowerUp, RelicDetailsSceneModel.ButtonType.Sell], DisablePagingIndicator = false,
    };

    /// <summary>Updates the player's own relics, which may have been sold or used up since the screen was last shown.</summary>
    public override IEnumerator SetupAssetDependencies()
    {
        var model = Model;
        if (model.IsOwned && model.CurrentRelic is { } shown) (model.Relics, model.RelicIndex) = StillOwned(model.Relics, shown);
        FollowRelease();
        foreach (var id in model.Relics.SelectMany(static relic => relic.ConfigRelic.RelicTemplatePrefabIds ?? []).Distinct())
        {
            if (!Data.TemplatePrefabs.TryGetValue(id, out var prefab)) continue;
            AssetLoader.AddSync<ObjectTemplate>(Data.Assets[prefab.AssetId]);
            TemplateUtilities.PrefetchAssets(AssetLoader, prefab.TemplatePrefetch);
        }
        ItemOffers.PrefetchAssets(AssetLoader,
            model.Relics.SelectMany(static relic => relic.ConfigRelic.WhereToFindCards.Concat(relic.ConfigRelic.WhereToFindGachas)));
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        var model = Model;
        if (model.CurrentRelic is null)
        {
            SceneManager.Instance.PopScene();
            yield break;
        }
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupButtons();
        // Creating the sections takes too long for this frame, and creating the cards too long for the next one.
        yield return null;
        ShowRelic();
        yield return null;
        Pages.Show(model.Relics.Length, model.RelicIndex, !model.DisablePagingIndicator, MakeCard);
        Pages.PageChanged += ReloadTableAtIndex;
        StartRoutine(SetupTutorial());
        _setupDone = true;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Pages.Appear();
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        Pages.PageChanged -= ReloadTableAtIndex;
        Pages.Recycle();
    }

    /// <summary>Refreshes the page after a purchase, a craft or a claim.</summary>
    public override void OnRefresh(object? param)
    {
        if (!_setupDone) return;
        FollowRelease();
        ShowRelic();
        Sections.ShowAgain();
    }

    /// <summary>Crafting in a modal may have used up or changed the relic.</summary>
    public override IEnumerator ModalDidDisappear(IModalController modal)
    {
        var model = Model;
        if (!_setupDone || modal.SceneModel?.Scene is Scene.StoreGems or Scene.StoreStamina || model.CurrentRelic is not { } relic) yield break;
        if (!model.IsOwned || Player.Relics?.GetValueOrDefault(relic.RelicId) is { } now && now.ConfigRelicId == relic.ConfigRelicId)
        {
            OnRefresh(null);
            yield break;
        }
        model.RemoveFromStack = true;
        var (relics, index) = StillOwned(model.Relics, relic);
        if (relics.Length > 0) SceneManager.Instance.PushScene(new RelicDetailsSceneModel
        {
            Relics = relics, RelicIndex = index, IsOwned = true, TeamGroupIndex = model.TeamGroupIndex, TeamIndex = model.TeamIndex,
            TeamPosition = model.TeamPosition, DefenseTeamPosition = model.DefenseTeamPosition,
            DisablePagingIndicator = model.DisablePagingIndicator, RelicToSwapOut = model.RelicToSwapOut, SituationProvider = model.SituationProvider,
            TopButtons = model.TopButtons, BottomButtons = model.BottomButtons,
        }, forcePush: true);
        else if (Player.Relics is { Count: > 0 } all)
            SceneManager.Instance.PushScene(new RelicDetailsSceneModel
            {
                Relics = [.. all.Values],
                BottomButtons = [RelicDetailsSceneModel.ButtonType.PowerUp, RelicDetailsSceneModel.ButtonType.Sell]
            });
        else SceneManager.Instance.PopScene();
    }

    /// <summary>Returns the current state of the relics, without those that the player no longer owns.</summary>
    private static (Profile.Relic[] Relics, int Index) StillOwned(Profile.Relic[] relics, Profile.Relic shown)
    {
        Profile.Relic[] left = [.. relics.Select(static relic => Player.Relics?.GetValueOrDefault(relic.RelicId)).OfType<Profile.Relic>()];
        return (left, Math.Max(0, Array.FindIndex(left, relic => relic.RelicId == shown.RelicId)));
    }

    private ItemCard MakeCard(int index)
    {
        var relic = Model.Relics[index];
        var card = Pages.Pager.Object.Make("items/relic").Need<RelicCard>();
        var applies = relic.ConfigRelic.AppliesTo(Model.SituationProvider);
        card.Setup(relic, card, showScrim: !applies);
        return card;
    }

    private void ReloadTableAtIndex(int index)
    {
        if (index == Model.RelicIndex) return;
        Model.RelicIndex = index;
        ShowRelic();
        Pages.ShowNext();
    }

    /// <summary>Relics that the player doesn't own still refer to the release in which the page was opened.</summary>
    private void FollowRelease()
    {
        foreach (var relic in Model.Relics) relic.ConfigRelic = Data.Relics.GetValueOrDefault(relic.ConfigRelicId) ?? relic.ConfigRelic;
    }

    private void ShowRelic()
    {
        var relic = Model.CurrentRelic!;
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title, LocalizedCardStrings.POWER_FORMAT.Format(relic.DisplayPower));
        UpdateAllButtons(relic);
        var kind = relic.ConfigRelic;
        _whereToFindRefreshRoutine?.Stop();
        _whereToFindRefreshRoutine = StartRoutineFast(ItemOffers.WatchStores([.. kind.WhereToFindCards, .. kind.WhereToFindGachas], () => OnRefresh(null)));
        Sections.Fill(() => AddSections(relic, kind));
    }

    private void AddSections(Profile.Relic relic, Config.Relic kind)
    {
        var isGambit = kind.EquipType == EquipType.Gambit;
        if (isGambit && kind.ActiveSkill is { } active) Sections.AddSection($"{GAMBIT_ACTIVE_SKILL}", Row(active));
        Sections.AddSection($"{(isGambit ? GAMBIT_PASSIVE_SKILLS : RELIC_EFFECTS)}",
            kind.SkillsUi.Where(skill => skill != kind.ActiveSkill).Select(Row).Concat(kind.DefenderSkillsUi.Select(Row)));
        Sections.AddSection("", GearRows.Situation(Sections, isGambit ? GAMBIT_SITUATION : RELIC_SITUATION, kind.GearSituation),
            GearRows.Target(Sections, isGambit ? GAMBIT_TARGET : RELIC_TARGET, kind.GearTarget));
        AddOffers(isGambit ? GAMBIT_INSTANT_BUY : RELIC_INSTANT_BUY, isGambit ? GAMBIT_INSTANT_BUY_DESCRIPTION : RELIC_INSTANT_BUY_DESCRIPTION,
            kind.WhereToFindCards);
        AddOffers(RELIC_GACHA_PACKS, isGambit ? GAMBIT_GACHA_PACKS_DESCRIPTION : RELIC_GACHA_PACKS_DESCRIPTION, kind.WhereToFindGachas);
        if (Model.IsOwned)
            Sections.AddSection($"{kind.DetailsFooterText}",
                (kind.RelicTemplatePrefabIds ?? []).Where(Data.TemplatePrefabs.ContainsKey).Select(id => Footer(Data.TemplatePrefabs[id], relic)));

        SceneObject Row(ISkillDescriptor skill) => GearRows.Skill(Sections, new(skill, relic, null));
    }

    private void AddOffers(LocalizedString header, LocalizedString description, List<StoreInventoryItem> items)
    {
        var rows = ItemOffers.Rows(Sections, AssetLoader, ItemOffers.Available(items), ItemOffers.WhereToFindStore).ToList();
        if (rows.Count > 0) Sections.AddSection($"{header}", rows.Prepend(GearRows.Text(Sections, "items/explanation", $"{description}")));
    }

    /// <summary>Recipes in it use the relic that is shown.</summary>
    private SceneObject Footer(TemplatePrefab prefab, Profile.Relic relic)
    {
        var view = AssetLoader.NeedAsset<ObjectTemplate>(prefab.AssetId).Make(Sections.Store).Need<TemplateAssetView>();
        view.Setup(AssetLoader, prefab.TemplateIds, this);
        foreach (var recipe in view.Object.GetAllBelow<CraftingRecipeView>(inactiveToo: true)) recipe.ReSetup(relic.RelicId);
        return view.Object;
    }
}
