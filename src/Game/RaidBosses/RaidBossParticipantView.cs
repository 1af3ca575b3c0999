using QV.Config;
using QV.Protocol.RB;
using Vantorial.Engine;

namespace QV;

/// <summary>A row for a participant in the fight against a raid boss. The elements below it show the values, and a press opens the player's profile.</summary>
public sealed class RaidBossParticipantView : Component
{
    /// <summary>Loads the row's template if the activity has its own. Call it before <see cref="ShowRows"/>.</summary>
    public static void PrefetchAssets(Profile.RaidBoss boss, AssetLoader loader)
    {
        if (boss.RaidBossActivity?.ParticipantRowAssetId is { Length: > 0 } row)
            TemplateUtilities.PrefetchAssets(loader, [new(TemplateSymbolType.Prefab, row)]);
    }

    /// <summary>
    /// Shows a row for each player who has fought the boss, best first. As long as it can be fought, those who have been called follow. Existing rows are
    /// filled again, so that a press on them isn't lost.
    /// </summary>
    /// <param name="template">For activities without a template of their own.</param>
    public static void ShowRows(SceneObject list, string template, RaidBossObservable observed, AssetLoader loader)
    {
        var (boss, own) = (observed.RaidBoss, ProfileManager.Player?.BasicInfo?.GamerId);
        var rows = list.Children.Select(static row => row.Get<RaidBossParticipantView>()).OfType<RaidBossParticipantView>().ToList();
        var participants = observed.Participants.Where(player => player.Battles > 0 || (boss.IsOngoing && player.Gamer.GamerId != own))
            .OrderBy(static player => player.Battles == 0).ToList();
        foreach (var row in rows.Skip(participants.Count)) row.Object.Destroy();
        foreach (var (index, participant) in participants.Index())
            (index < rows.Count ? rows[index] : MakeRow()).Setup(participant.Setup(ConfigManager.Data, index), boss);

        RaidBossParticipantView MakeRow() => (boss.RaidBossActivity?.ParticipantRowAssetId is { Length: > 0 } custom
            ? loader.NeedAsset<ObjectTemplate>(custom).Make(list) : list.Make(template)).Need<RaidBossParticipantView>();
    }

    private void Setup(RBParticipant participant, Profile.RaidBoss boss)
    {
        foreach (var element in Object.GetAllBelow<RaidBossParticipantElement>(inactiveToo: true)) element.Setup(participant, boss);
        Object.GetBelow<SocialBasicInfoView>(inactiveToo: true).Live()?.Setup(participant.Gamer, null, []);
        Object.GetOrAdd<DarkenButton>().Setup(_ =>
        {
            Analytics.Instance.NavigationButtonPress($"{SceneManager.Instance.CurrentScene}", SceneManager.Instance.CurrentSceneModel?.AnalyticsDetails ?? "",
                $"{Scene.PlayerProfile}", "", "", participant.Gamer.GamerId);
            SceneManager.Instance.PushScene(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(participant.Gamer));
        });
    }
}
