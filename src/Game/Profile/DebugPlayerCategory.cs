using System.Collections;
using QV.Config;
using QV.Protocol.Debug;
using Vantorial.Engine;

namespace QV;

/// <summary>Changes the player's progress, or starts again with a new player.</summary>
public sealed class DebugPlayerCategory : DebugCategory
{
    private const string PressToRestart = "Press Ok to restart game.", Restarting = "Restarting Game";

    public override DebugCategoryOrder Order => DebugCategoryOrder.Player;

    protected override void SetupLayout()
    {
        AddCategoryButton("Player (You) 🤓");
        AddButton("Unlock Missions", static () => new UnlockAllMissionsRequest());
        AddButton("Clear Dungeon Progress", static () => new ClearDungeonProgressRequest());
        AddButtonsRow(
            ("Rank Up +1🔼", () => Send(new LevelUpRequest())),
            ("Rank Up +10🔼", () => Send(new LevelUpRequest { NumberOfLevels = 10 })),
            ("Rank Up +100🔼", () => Send(new LevelUpRequest { NumberOfLevels = 100 })));
        AddButton("Clear All Tutorial States", static () => new ClearAllTutorialStatesRequest());
        AddButton("Clear Completed Crafting Recipes", static () => new ClearCompletedCraftingRecipesRequest());
        AddButton("Clear Completed Loot Conversions", static () => new ClearCompletedLootConversionsRequest());
        AddButton("Reset PopupMessages", static () => new ClearPopupMessagesBlacklistRequest());
        AddButton("Change Username", static () => ModalManager.Instance.PushModal(new ChangePlayerDisplayModel()));
        AddButton("Copy current DAT to clipboard", CopyToken);
        AddButton("Reset Account", static () => AccountReset.ResetAccountCR(PressToRestart, static () =>
        {
            (UIPreferences.Instance.DefaultTeamGroupIndex, UIPreferences.Instance.DefaultTeamIndex) = (0, 0);
            ModalManager.Instance.PopModal();
            ChromeManager.Instance.RestartApp(Restarting);
        }), showConfirmation: true);
        AddButton("Fresh Install", static () => AccountReset.FreshInstallCR(keepDebugTestBuckets: false), showConfirmation: true);
        AddButton("Fresh Install (keep dbg buckets)", static () => AccountReset.FreshInstallCR(keepDebugTestBuckets: true), showConfirmation: true);
        AddButton("Clear Session Token", static () =>
        {
            Vantorial.Engine.World.Current.Log.Info("Clearing Session Token");
            ThriftServer.SetCachedSessionToken(null);
        });
        AddButton("Force Resting", static () => OnForceInactiveCR(
            ProfileManager.Player.GetModifiedSocialRestingMinutes(ConfigManager.Data.Settings.SocialRestingMinutes)));
        AddButton("Force Inactive", static () => OnForceInactiveCR(ConfigManager.Data.Settings.SocialInactiveMinutes));
        AddButton("Reset Playtest Game State", RequestPlaytestReset);
    }

    private static void CopyToken()
    {
        var world = Vantorial.Engine.World.Current;
        world.Log.Info("Copying the device's token to the clipboard");
        world.Service<Clipboard>().Text = AuthManager.Instance.DeviceAuthToken.CachedDAT ?? "";
    }

    /// <summary>Makes the player look absent to others, and closes the game so that it stays so.</summary>
    private static IEnumerator OnForceInactiveCR(double minutes)
    {
        var since = ServerTimeManager.Instance.GetUTC().AddMinutes(-minutes);
        var response = ThriftServer.Instance.Send(new SetInactiveRequest(DateTimeUTC.FromDateTime(since)));
        yield return response.Blocking();
        if (response.Payload is not null) StartupManager.Instance.QuitApp();
    }

    /// <summary>Prepares the device for somebody who plays for the first time, beginning with the name.</summary>
    private static IEnumerator RequestPlaytestReset()
    {
        var response = ThriftServer.Instance.Send(new ResetPlaytestGameStateRequest());
        yield return response.Blocking("Playtest Reset");
        if (response.Payload is not null)
            ModalManager.Instance.PushModal(new ChangePlayerDisplayModel { NameChangedCallback = RestartForPlaytest });
    }

    private static void RestartForPlaytest()
    {
        ModalManager.Instance.PopModal();
        ErrorPopup.ShowAlertOne("Account Ready for Playtest", PressToRestart, LocalizedButtonStrings.OK_UPPERCASE,
            static _ => ChromeManager.Instance.RestartApp(Restarting));
    }
}
