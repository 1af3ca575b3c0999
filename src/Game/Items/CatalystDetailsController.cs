using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a catalyst, how to craft it, and the missions that drop it.</summary>
public sealed class CatalystDetailsController : SceneController<CatalystDetailsModel>, IStaticLocalizer
{
    private const float SectionDelay = 0.04f, AmountSeconds = 0.6f, RoomBelow = 16;

    private static readonly LocalizedString CATALYST_DETAILS_BATTLE_FORMAT = LocalizedString.Create("CATALYST_DETAILS_BATTLE_FORMAT", "BATTLE FOR {0}");
    private static readonly LocalizedString CATALYST_WHERE_TO_FIND = LocalizedString.Create("CATALYST_WHERE_TO_FIND", "Where to find");

    /// <summary>The amount that the card shows. Negative before the set-up.</summary>
    private long _amount = -1;

    [Set] public required CatalystCard TargetCard { get; init; }
    [Set] public required SectionTable Sections { get; init; }

    private static Data Data => ConfigManager.Data;
    private static Profile.Player Player => ProfileManager.Player;

    private Catalyst Catalyst => Data.Catalysts[Model.CatalystId];
    private long OwnedAmount => Player.Catalysts?.GetValueOrDefault(Model.CatalystId) ?? 0;

    /// <summary>Those that the player can't play again are left out.</summary>
    private IEnumerable<Mission> Missions => (Data.CatalystMissionIdsLookup?.GetValueOrDefault(Model.CatalystId)?.MissionIds ?? [])
        .Select(static id => Data.Missions.GetValueOrDefault(id)).OfType<Mission>()
        .Where(static mission => mission.DisplayOrder >= 0 && !mission.IsOverFor(Player));

    /// <summary>Saves the list as a picture, for developers.</summary>
    public void CaptureSnapshot() => ScreenSnapshot.Save(Sections.Rect, "Catalyst", "Catalysts", Model.CatalystId);

    public override SceneModel DebugSceneModel() =>
        new CatalystDetailsModel(Data.Catalysts.Values.First(static catalyst => catalyst.CraftingRecipeId is { Length: > 0 }).CatalystId);

    public override IEnumerator SetupAssetDependencies()
    {
        var catalyst = Catalyst;
        if (Data.Assets.TryGetValue(catalyst.CraftAssetId, out var craft))
        {
            AssetLoader.AddSync<ObjectTemplate>(craft);
            TemplateUtilities.PrefetchAssets(AssetLoader, catalyst.CraftTemplatePrefetch);
        }
        foreach (var prefab in OwnPanels(catalyst))
        {
            AssetLoader.AddSync<ObjectTemplate>(Data.Assets[prefab.AssetId]);
            TemplateUtilities.PrefetchAssets(AssetLoader, prefab.TemplatePrefetch);
        }
        ItemOffers.PrefetchAssets(AssetLoader, catalyst.WhereToFindCards.Concat(catalyst.WhereToFindGachas));
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        ShowAmount(_amount = OwnedAmount);
        Sections.Table.BottomMargin = RoomBelow;
        // Creating the sections takes too long for this frame, and showing them too long for the next one.
        yield return null;
        Sections.Fill(AddSections);
        yield return null;
        Sections.Show();
        StartRoutine(SetupTutorial());
        StartRoutineFast(ItemOffers.WatchStores([.. Catalyst.WhereToFindCards, .. Catalyst.WhereToFindGachas], () => OnRefresh(null)));
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Sections.FadeIn(SectionDelay);
        yield break;
    }

    public override void ControllerDidDisappear() => Sections.Recycle();

    /// <summary>Refreshes the page after a purchase, a craft or a claim.</summary>
    public override void OnRefresh(object? param)
    {
        if (_amount < 0) return;
        Sections.Fill(AddSections);
        Sections.ShowAgain();
        // A modal with the rewards would cover the animation.
        if (!ModalManager.Instance.ModalIsActive) PerformAmountChange();
    }

    public override IEnumerator ModalDidDisappear(IModalController modal)
    {
        OnRefresh(null);
        if (_amount >= 0 && ModalManager.Instance.ModalStackEmpty) PerformAmountChange();
        yield break;
    }

    private static IEnumerable<TemplatePrefab> OwnPanels(Catalyst catalyst) =>
        (catalyst.CatalystTemplatePrefabIds ?? []).Select(static id => Data.TemplatePrefabs.GetValueOrDefault(id)).OfType<TemplatePrefab>();

    private void ShowAmount(long amount) => TargetCard.Setup(Catalyst, this, amount, Model.RequiredAmount, showScrim: false);

    /// <summary>Counts up or down to the new amount, while the difference rises from it.</summary>
    private void PerformAmountChange()
    {
        var (previous, current) = (_amount, OwnedAmount);
        if (current == previous) return;
        _amount = current;
        this.CancelTweens();
        this.Count(previous, current, AmountSeconds, value => ShowAmount((long)MathF.Round(value)), then: () => ShowAmount(current));
        TargetCard.GetAmountComponent()?.AnimateAmount(current - previous);
    }

    private void AddSections()
    {
        var catalyst = Catalyst;
        if (Data.Assets.ContainsKey(catalyst.CraftAssetId)) Sections.AddSection("", Panel(catalyst.CraftAssetId, catalyst.CraftTemplateIds));
        Sections.AddSection($"{CATALYST_WHERE_TO_FIND}", ItemOffers.Rows(Sections, AssetLoader,
            ItemOffers.CurrentSteps(catalyst.WhereToFindCards).Concat(ItemOffers.Available(catalyst.WhereToFindGachas))));
        if ($"{catalyst.Details}" is { Length: > 0 } details) Sections.AddSection("", GearRows.Text(Sections, "items/description", details));
        Sections.AddSection("", OwnPanels(catalyst).Select(prefab => Panel(prefab.AssetId, prefab.TemplateIds)));
        Sections.AddSection(CATALYST_DETAILS_BATTLE_FORMAT.Format(Model.Title), Missions.Select(MissionRow));
    }

    private SceneObject Panel(string assetId, List<string> templates)
    {
        var view = AssetLoader.NeedAsset<ObjectTemplate>(assetId).Make(Sections.Store).Need<TemplateAssetView>();
        view.Setup(AssetLoader, templates, this);
        return view.Object;
    }

    private SceneObject MissionRow(Mission mission)
    {
        var cell = Sections.MakeRow("items/mission").Need<CatalystMissionCell>();
        cell.Setup(mission, () => PlayerUtils.EnterMissionFlowIfAllowed(mission.MissionId, Scene.CatalystDetails, () => MissionFlow.Prepare(mission)));
        return cell.Object;
    }
}
