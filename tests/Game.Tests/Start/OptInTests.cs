using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class OptInTests : StartTest
{
    private sealed class Telephone : AdvertisingIdentifier
    {
        public IDFAStatus Decision { get; set; } = IDFAStatus.OptInRequired;
        public override IDFAStatus Status => Decision;
        public override bool HasOptInPrompt => true;
    }

    [Theory]
    [InlineData(OptInType.AfterLegalModal)]
    [InlineData(OptInType.SingleModal)]
    public void New_players_are_asked_for_tracking_consent_and_can_change_it_later(OptInType how)
    {
        using var game = StartGame(token: "caller");
        var phone = new Telephone();
        game.World.Provide<AdvertisingIdentifier>(phone);
        game.Until(() => game.Driver.Shows("New"), "the first question");
        var data = ConfigManager.Data;
        data.Assets["optIn"] = new() { AssetId = "optIn", AssetPath = "templates/samples/poster" };
        data.TemplatePrefabs["optIn"] = new("optIn", []);
        (data.LegalSettings!.OptInType, data.LegalSettings.InitialIosOptInPrefabId) = (how, "optIn");
        game.Driver.Press("New");
        if (how == OptInType.AfterLegalModal) game.Driver.Press("TAKE MY SEAT");
        game.Until(() => ModalManager.Instance is { ModalController.SceneModel: TemplateAssetModalModel, IsMoving: false }, "the question of the advertisers");
        Assert.False(StartupManager.Instance.LegalSettingsChecked);
        phone.Decision = AdvertisingIdentifier.IDFAStatus.Authorized;
        using (game.World.Enter()) ModalManager.Instance.PopModal();
        ReachMainMenu(game);
        Assert.Equal((1, true), (ProfileManager.Player.Stats!.TermsOfServiceVersion, ProfileManager.Player.Stats.IdfaOptIn));

        phone.Decision = AdvertisingIdentifier.IDFAStatus.Denied;
        game.World.Pointer.Push(new InputEvent.WindowFocus(false));
        game.World.Pointer.Push(new InputEvent.WindowFocus(true));
        game.Pass(0.1);
        using (game.World.Enter()) SceneManager.Instance.PushScene(new HeroBookSceneModel());
        game.Until(() => !ProfileManager.Player.Stats!.IdfaOptIn, "the server to know");
    }
}
