using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the rewards of a new rank. Tapping outside doesn't close it.</summary>
public sealed class PlayerRankUpController : ModalController<PlayerRankUpModel>
{
    private static readonly LocalizedString Achieved = LocalizedString.Create("MISSION_SUCCESS_RANK_ACHIEVED_FORMAT", "Rank {0} Achieved!");
    private static readonly LocalizedString MoreFriends = LocalizedString.Create("MISSION_SUCCESS_MAX_FRIENDS_INCREASED_FORMAT", "Max Friends increased to {0}");
    private static readonly LocalizedString MoreStamina = LocalizedString.Create("MISSION_SUCCESS_MAX_STAMINA_INCREASED_FORMAT", "Max Stamina increased to {0}");
    private static readonly LocalizedString StaminaRestored = LocalizedString.Create("MISSION_SUCCESS_MAX_STAMINA_RESTORED", "Max Stamina Restored!");
    private static readonly LocalizedString RelicsUnlocked = LocalizedString.Create("MISSION_SUCCESS_RELICS_UNLOCKED", "Relics unlocked!");
    private static readonly LocalizedString GambitsUnlocked = LocalizedString.Create("MISSION_SUCCESS_GAMBITS_UNLOCKED", "Gambits unlocked!");
    private static readonly LocalizedString MoreRelics = LocalizedString.Create("MISSION_SUCCESS_RELICS_INCREASED_FORMAT", "Max Relics increased to {0}");
    private static readonly LocalizedString ScrollsUnlocked = LocalizedString.Create("MISSION_SUCCESS_SCROLLS_UNLOCKED", "Scrolls unlocked!");
    private static readonly LocalizedString MoreScrolls = LocalizedString.Create("MISSION_SUCCESS_SCROLLS_INCREASED_FORMAT", "Max Scrolls increased to {0}");
    private static readonly LocalizedString Continue = LocalizedString.Create("MISSION_SUCCESS_CONTINUE", "CONTINUE");

    [Set] public required AlertView AlertView { get; init; }

    public override IEnumerator SetupAssetDependencies()
    {
        yield return Model!.Response;
        // Marks the experience as shown, so that no toast follows.
        ProfileManager.Player!.SetLastToastedXp();
        Analytics.Instance.PlayerRankUp(ProfileManager.Player);
    }

    public override SceneModel DebugSceneModel() => PlayerRankUpModel.Sample();

    public override IEnumerator SetupLayout()
    {
        var (fade, settings) = (AudioManager.PlayAudioSetting.DefaultFadeAudioSetting(), ConfigManager.Data.Settings);
        AudioManager.Instance.PlayAudioList([fade, fade], [settings.BattleWinMusicId, AudioManager.SceneMusicId]);
        AlertView.SetTexts(Achieved.Format(ProfileManager.Player!.RankDisplay), string.Join('\n', Changes().Concat(Rewards())));
        AlertView.SetButtons([new(Continue, static _ => ModalManager.Instance.PopModal())], stretchSingle: true);
        AlertView.Arrange();
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition) => AlertView.Appear();
    public override IEnumerator AnimateControllerDisappear(Transition transition) => AlertView.Disappear();
    public override void OnScrimPressedCallback() { }
    public override void BackButtonCallback() => ModalManager.Instance.PopModal();

    private IEnumerable<string> Changes()
    {
        var (before, player) = (Model!.Stats, ProfileManager.Player!);
        var now = player.Stats!;
        if (before.MaxFriends < now.MaxFriends) yield return MoreFriends.Format(now.MaxFriends);
        if (before.MaxRelicsPerTeam != now.MaxRelicsPerTeam) yield return before.MaxRelicsPerTeam == 0 ? RelicsUnlocked! : MoreRelics.Format(now.MaxRelicsPerTeam);
        if (ConfigManager.Data.GambitUnlockRanks?.Exists(rank => before.Level < rank && rank <= now.Level) == true) yield return GambitsUnlocked!;
        if (before.MaxScrollsPerTeam != now.MaxScrollsPerTeam) yield return before.MaxScrollsPerTeam == 0 ? ScrollsUnlocked! : MoreScrolls.Format(now.MaxScrollsPerTeam);
        if (Model.Stamina is not { } former || player.Currencies?.GetValueOrDefault(ConfigManager.Data.Settings.StaminaCurrencyId) is not { } stamina) yield break;
        if (former.Max < stamina.Max) yield return MoreStamina.Format(stamina.Max);
        if (stamina.Amount == stamina.Max && former.Amount < stamina.Max) yield return StaminaRestored!;
    }

    /// <summary>Includes all ranks that were gained at once.</summary>
    private IEnumerable<string> Rewards() =>
        from reward in LootUtils.CoalesceRewards(Model!.Response.Payload?.RankUps.SelectMany(static rank => rank.Rewards), sortByType: false, itemTypes: null)
        let name = LootUtils.NameOf(reward)
        // The amount of a hero or a relic is its level.
        select reward.Type is LootItemType.Hero or LootItemType.Relic or LootItemType.Skin ? name : Util.Format("{0:N0} {1}", reward.Amount, name);
}
