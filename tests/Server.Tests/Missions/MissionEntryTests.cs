namespace QV.Tests;

public sealed class MissionEntryTests : ScreenTest
{
    private const string Mission = "moonlit_meadow_1";

    /// <summary>On maps, a full collection is reported before missing stamina.</summary>
    [Theory]
    [InlineData(false, 0, false, false, null)]
    [InlineData(true, 0, false, false, null)]
    [InlineData(false, 1, true, true, "INSUFFICIENT STAMINA")]
    [InlineData(true, 1, false, true, "Relic Inventory Full")]
    [InlineData(true, 1, false, false, "BUY STAMINA?")]
    [InlineData(false, 0, true, true, nameof(Scene.HeroMaxModal))]
    [InlineData(true, 1, true, true, nameof(Scene.HeroMaxModal))]
    [InlineData(false, 0, false, true, "Relic Inventory Full")]
    public void The_first_obstacle_on_the_way_into_a_mission_is_explained(bool isOnMap, int missing, bool tooManyHeroes, bool tooManyRelics, string? shown)
    {
        Open(new MainMenuSceneModel());
        var mission = Data.Missions[Mission];
        mission.CurrencyCost = (int)Me.Currencies![mission.CurrencyId].Amount + missing;
        Me.Stats!.MaxHeroes = Me.Heroes!.Count - (tooManyHeroes ? 1 : 0);
        Data.Settings.MaxRelics = (Me.Relics?.Count ?? 0) - (tooManyRelics ? 1 : 0);
        var hasEntered = false;
        if (isOnMap) PlayerUtils.EnterRegionMissionFlowIfAllowed(Mission, Scene.MainMenu, () => hasEntered = true);
        else PlayerUtils.EnterMissionFlowIfAllowed(Mission, Scene.MainMenu, () => hasEntered = true);
        Settle();
        Assert.Equal(shown is null, hasEntered);
        Assert.Equal(shown is not null, ModalManager.Instance.ModalIsActive);
        if (shown is not null) Assert.True(Shows(shown) || $"{ModalManager.Instance.ModalController!.SceneModel!.Scene}" == shown);
    }
}
