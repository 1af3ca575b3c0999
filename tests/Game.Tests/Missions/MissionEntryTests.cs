using Vantorial.Engine;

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

    [Fact]
    public void The_window_that_sells_a_missing_currency_can_show_the_balance_and_the_offer()
    {
        Open(new MainMenuSceneModel());
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            File.WriteAllText(Path.Combine(folder.CreateSubdirectory("templates/map").FullName, "buyCurrency.xml"), """
                <Template>
                  <MissionCurrencyPurchaseModal size="264 200" okButton="ok" cancelButton="cancel" currencyBalanceText="balance" offerCurrencyCard="card">
                    <Label id="balance" text="You have {{amount}}"><and.TemplateAssetCurrencyText/></Label>
                    <TemplateAssetGenericCard id="card" size="78 100"/>
                    <Use template="ui/buttonCream" id="cancel" text="NO"/>
                    <Use template="ui/buttonTeal" id="ok" text="YES"/>
                  </MissionCurrencyPurchaseModal>
                </Template>
                """);
            World.Provide(new Assets(folder.FullName, World.Service<Assets>()));
            World.Provide(new SceneFiles());
            var mission = Data.Missions[Mission];
            Me.Currencies![mission.CurrencyId].Amount = 2;
            mission.CurrencyCost = 3;
            PlayerUtils.EnterRegionMissionFlowIfAllowed(Mission, Scene.MainMenu, static () => { });
            Settle();
            Assert.True(Shows("You have 2"));
            var offer = mission.OfferFor(Config.Mission.CostCurrency.Currency)!;
            Assert.True(Shows($"{Data.Currencies[offer.ProductId].Display}") && Shows($"{offer.ProductAmount}"));
        }
        finally { folder.Delete(recursive: true); }
    }
}
