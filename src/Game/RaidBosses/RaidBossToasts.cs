using QV.Config;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Tells the player about bosses to which others called, and about those that others defeated.</summary>
public sealed class RaidBossToasts : IStaticLocalizer
{
    private static readonly LocalizedString
        POLLING_MANAGER_FRIEND_RALLIED_YOU_BODY_FORMAT = LocalizedString.Create("POLLING_MANAGER_FRIEND_RALLIED_YOU_BODY_FORMAT",
            "{0} rallied you to fight a Lv {1:N0} {2}!"),
        POLLING_MANAGER_ACTIVE_BOSS_DIED_BODY_FORMAT = LocalizedString.Create("POLLING_MANAGER_ACTIVE_BOSS_DIED_BODY_FORMAT",
            "Lv {0:N0} {1} has been slayed by {2}!"),
        POLLING_MANAGER_JOIN = LocalizedString.Create("POLLING_MANAGER_JOIN", "JOIN!"),
        POLLING_MANAGER_CLAIM = LocalizedString.Create("POLLING_MANAGER_CLAIM", "CLAIM!");

    private static readonly Scene[] Quiet = [Scene.BattleTraversal, Scene.MissionSuccess, Scene.LoadingScreen, Scene.GachaResults, Scene.GachaResultsModern];

    private static string? OwnId => ProfileManager.Player?.BasicInfo?.GamerId;

    /// <summary>Queues a toast for the most important change between two polls.</summary>
    public static void Raise(List<RaidBoss>? older, List<RaidBoss>? newer)
    {
        // The bosses of a new session are no news.
        if (older is null or [] || newer is null || older == newer) return;
        var before = older.ToDictionary(static boss => boss.Id);
        var news = newer.Where(static boss => boss.ConfigRaidBoss is { ToastPriority: not 0 })
            .Select(boss => (Boss: boss, IsRally: IsRally(boss, before.GetValueOrDefault(boss.Id)), IsDeath: IsDeath(boss, before.GetValueOrDefault(boss.Id))))
            .Where(static it => it.IsRally && !IsRallyOver(it.Boss) || it.IsDeath && !IsShown(it.Boss)).ToList();
        if (news.Count == 0) return;
        var (boss, isRally, _) = news.OrderBy(static it => it.Boss.ConfigRaidBoss!.ToastPriority).ThenBy(static it => it.Boss.Level)
            .ThenBy(static it => it.IsRally).Last();
        ChromeManager.Instance.Chrome.QueueLocalToast(isRally ? ForRally(boss) : ForDeath(boss));
    }

    /// <summary>Creates a toast with the boss's portrait.</summary>
    public static RaidBossToastInfo About(RaidBoss boss, string body, string? title = null, string? buttonText = null, Action? pressed = null,
        Func<bool>? isOver = null)
    {
        var (config, look) = (boss.ConfigRaidBoss!, boss.ConfigRaidBoss!.SkinnedHeroAsset);
        return new()
        {
            SpriteAssetId = ConfigManager.Data.RaidBossRarities.GetValueOrDefault(config.RaidBossRarityId)?.AvatarFrameId,
            PortraitAssetPath = look?.GetPortraitAssetPath(), PortraitBundleId = look?.BundleId,
            Title = title, Body = body, ButtonText = buttonText, ShowButton = pressed is not null, ButtonCallback = _ => pressed?.Invoke(),
            ExcludeScenes = Quiet, ShouldDiscardCallback = _ => boss.ConfigRaidBoss is null || isOver?.Invoke() == true,
        };
    }

    private static bool IsRally(RaidBoss boss, RaidBoss? old) =>
        old is null && !boss.IsAttackedByMe && boss.SharedByGamer is { } caller && caller.GamerId != OwnId;

    private static bool IsDeath(RaidBoss boss, RaidBoss? old) =>
        old is { CurrentHealthAsDouble: > 0 } && old.Revision < boss.Revision && boss.CurrentHealthAsDouble <= 0 && boss.IsAttackedByMe
            && boss.LastStrikeGamer?.GamerId != OwnId;

    private static RaidBossToastInfo ForRally(RaidBoss boss) =>
        About(boss, POLLING_MANAGER_FRIEND_RALLIED_YOU_BODY_FORMAT.Format(boss.SharedByGamer!.DisplayWithTag, boss.Level + 1, boss.Display),
        buttonText: $"{POLLING_MANAGER_JOIN}", pressed: () => Open(boss, "Join", new RaidBossDetailsModel { RaidBossInstance = new(boss) }), isOver: () =>
            IsRallyOver(boss));

    private static RaidBossToastInfo ForDeath(RaidBoss boss) =>
        About(boss, POLLING_MANAGER_ACTIVE_BOSS_DIED_BODY_FORMAT.Format(boss.Level + 1, boss.Display, boss.LastStrikeGamer?.DisplayWithTag ?? ""),
        buttonText: $"{POLLING_MANAGER_CLAIM}", pressed: () => Open(boss, "Claim",
            new RaidBossRewardsModel { RaidBossObservable = new(boss), UseNoScore = true, ShowAllTimeBest = false }), isOver: () => IsShown(boss));

    private static bool IsRallyOver(RaidBoss boss) =>
        IsShown(boss) || ProfileManager.Player?.RaidBosses?.Find(other => other.Id == boss.Id) is { } now
            && (now.ConfigRaidBoss is not { } config || now.Participants >= config.MaxParticipants || now.CurrentHealthAsDouble == 0);

    /// <summary>Whether the player sees the boss already, or is in a battle.</summary>
    private static bool IsShown(RaidBoss boss) =>
        SceneManager.Instance.CurrentScene == Scene.BattleTraversal || boss.VisibleInSceneModel(SceneManager.Instance.CurrentSceneModel);

    private static void Open(RaidBoss boss, string action, SceneModel model)
    {
        if (IsShown(boss) || boss.ConfigRaidBoss is null) return;
        Analytics.Instance.NavigationButtonPress("RaidBossToast", action, $"{model.Scene}", boss.AnalyticsSerializeRaidBossListEntry());
        ModalManager.Instance.ClearAllDismissibleModals();
        ModalManager.Instance.PopModal();
        SceneManager.Instance.RemoveScenesFromStack([Scene.RaidBossDetails, Scene.RaidBossRallySelection, Scene.RaidBossRewards]);
        SceneManager.Instance.PushScene(model);
    }
}
