using System.Collections;

namespace QV;

/// <summary>The actions on the selected team: show details, edit, rename.</summary>
public sealed partial class BattlePreparationSceneController
{
    private (int Group, int Team) _openedWith;

    private Profile.Team ShownTeam => Teams.GetTeam(GroupIndex, SelectedPage);

    /// <summary>The page of a locked team has no active buttons.</summary>
    private bool IsLocked => PencilButton.Disabled;

    private void OnTeamHeroCardPressed(string? heroId, int position)
    {
        if (IsLocked) return;
        if (heroId is not null) SceneManager.Instance.PushScene(HeroDetailsSceneModel.ForTeam(GroupIndex, SelectedPage, heroId, Helper, Mission, Scrolls));
        else Open(TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(GroupIndex, SelectedPage, position), $"TeamViewTap|{position}");
    }

    private void OnTeamHeroCardLongPressed(string? heroId, int position)
    {
        if (!IsLocked) Open(Exchange(TeamCardSwapModel.SwapMode.Hero, position, heroId), "TeamViewLongTap", heroId ?? "");
    }

    private void OnTeamRelicCardPressed(string? relicId, int slot)
    {
        if (IsLocked) return;
        if (relicId is not null) Open(RelicDetailsSceneModel.ForTeam(GroupIndex, SelectedPage, slot, Helper, Mission, Scrolls), $"TeamViewTap|{slot}", relicId);
        else Open(TeamAddHeroSelectionSceneModel.ModelForTeamRelicEquip(GroupIndex, SelectedPage, slot, Mission), $"TeamViewTap|{slot}");
    }

    private void OnTeamRelicCardLongPressed(string? relicId, int slot)
    {
        if (!IsLocked) Open(Exchange(TeamCardSwapModel.SwapMode.Relic, slot, relicId), "TeamViewLongTap", relicId ?? "");
    }

    private TeamCardSwapModel Exchange(TeamCardSwapModel.SwapMode mode, int position, string? id) =>
        new(mode, position, id) { Helper = Helper, Scrolls = Scrolls, SituationProvider = Mission };

    private void OnTeamScrollCardPressed(string? scrollId, int slot)
    {
        if (IsLocked) return;
        if (scrollId is null) Open(TeamAddHeroSelectionSceneModel.ModelForTeamScrollEquip(null, Model!.ScrollUtil!), $"TeamViewTap|{slot}");
        else Open(new ScrollDetailsSceneModel
        {
            Scrolls = [.. Scrolls], ScrollIndex = slot, ScrollUtil = Model!.ScrollUtil, DisablePagingIndicator = false,
            Buttons = [ScrollDetailsSceneModel.ButtonType.Swap, ScrollDetailsSceneModel.ButtonType.Unequip, ScrollDetailsSceneModel.ButtonType.Sell],
        }, $"TeamViewTap|{slot}", scrollId);
    }

    private void OnEditTeamPressed() => Open(Exchange(TeamCardSwapModel.SwapMode.Hero, TeamCardSwapModel.None, null), "EditTeam");

    private void TeamInfoPressed() => SceneManager.Instance.PushScene(new BattleTeamIntelSceneModel(Player, ShownTeam)
    {
        Helper = Helper, Scrolls = Scrolls, SituationProvider = Mission,
    });

    private void OnTeamListButtonClicked()
    {
        RememberDefaults();
        TeamSelectionModalModel.Open(TeamView.PagingIndicator, Model!);
    }

    private void OnTeamGroupButtonClicked()
    {
        RememberDefaults();
        TeamGroupModalModel.Open(GroupIndex, Model!);
    }

    private void EditName() => TeamNames.Edit(GroupIndex, SelectedPage, () =>
    {
        ShowName(ShownTeam, SelectedPage);
        StartRoutine(WaitForTeamSync());
    });

    private static IEnumerator WaitForTeamSync()
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        var spinner = ChromeManager.Instance.RequestSpinner(SpinnerDelay, "");
        try { yield return Teams.SyncServerIfNeeded(); }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
    }

    private void RememberDefaults() => _openedWith = (UIPreferences.Instance.DefaultTeamGroupIndex, UIPreferences.Instance.DefaultTeamIndex);

    private static void Open(SceneModel model, string fromInfo, string toInfo = "")
    {
        Analytics.Instance.NavigationButtonPress($"{Scene.BattlePreparation}", fromInfo, $"{model.Scene}", toInfo);
        NavigationUtil.Open(model);
    }
}
