using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a player's profile.</summary>
public sealed class PlayerProfileController : SceneController<PlayerProfileSceneModel>, IStaticLocalizer
{
    internal static readonly LocalizedString PROFILE_PLAYER_PROFILE = LocalizedString.Create("PROFILE_PLAYER_PROFILE", "Player Profile");

    [Set] public required SocialBasicInfoView PlayerInfo { get; init; }
    [Set] public required Label Bio { get; init; }
    [Set] public required DarkenButton CollectionButton { get; init; }

    public override SceneModel DebugSceneModel() => PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(ProfileManager.Player!.GetSocialBasicInfo()!.Clone());

    public override IEnumerator SetupAssetDependencies()
    {
        while (Model!.WaitResponses()) yield return null;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        StartRoutine(SetupTutorial());
        if (Model!.Player is not { } player)
        {
            StartRoutine(LeaveMissingPlayer());
            yield break;
        }
        PlayerInfo.Setup(player.GetSocialBasicInfo(), AssetLoader, []);
        Bio.Text = player.Bio?.DescriptionDisplay ?? "";
        CollectionButton.Setup(_ => OnViewCollectionPressed(player));
    }

    private void OnViewCollectionPressed(Player player)
    {
        Analytics.Instance.NavigationButtonPress($"{Scene.PlayerProfile}", "", $"{Scene.Collection}", "", player.BasicInfo!.GamerId, "");
        SceneManager.Instance.PushScene(new CollectionSceneModel(player));
    }

    /// <summary>The player has been told that this player doesn't exist.</summary>
    private IEnumerator LeaveMissingPlayer()
    {
        while (!SceneManager.Instance.InteractionEnabled) yield return null;
        SceneManager.Instance.PopScene();
    }
}
