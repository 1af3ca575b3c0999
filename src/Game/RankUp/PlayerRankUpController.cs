using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Celebrates a new rank, and lists what it brings. Only its button and the back key close it.</summary>
public sealed partial class PlayerRankUpController : ModalController<PlayerRankUpModel>, IStaticLocalizer
{
    private static readonly LocalizedString
        MISSION_SUCCESS_RANK_ACHIEVED_FORMAT = LocalizedString.Create("MISSION_SUCCESS_RANK_ACHIEVED_FORMAT", "Rank {0} Achieved!"),
        MISSION_SUCCESS_MAX_FRIENDS_INCREASED_FORMAT = LocalizedString.Create("MISSION_SUCCESS_MAX_FRIENDS_INCREASED_FORMAT", "Max Friends increased to {0}"),
        MISSION_SUCCESS_MAX_TEAMS_INCREASED_FORMAT = LocalizedString.Create("MISSION_SUCCESS_MAX_TEAMS_INCREASED_FORMAT", "Max Teams increased to {0}"),
        MISSION_SUCCESS_MAX_STAMINA_INCREASED_FORMAT = LocalizedString.Create("MISSION_SUCCESS_MAX_STAMINA_INCREASED_FORMAT", "Max Stamina increased to {0}"),
        MISSION_SUCCESS_MAX_STAMINA_RESTORED = LocalizedString.Create("MISSION_SUCCESS_MAX_STAMINA_RESTORED", "Max Stamina Restored!"),
        MISSION_SUCCESS_RELICS_UNLOCKED = LocalizedString.Create("MISSION_SUCCESS_RELICS_UNLOCKED", "Relics unlocked!"),
        MISSION_SUCCESS_RELICS_INCREASED_FORMAT = LocalizedString.Create("MISSION_SUCCESS_RELICS_INCREASED_FORMAT", "Max Relics increased to {0}"),
        MISSION_SUCCESS_SCROLLS_UNLOCKED = LocalizedString.Create("MISSION_SUCCESS_SCROLLS_UNLOCKED", "Scrolls unlocked!"),
        MISSION_SUCCESS_SCROLLS_INCREASED_FORMAT = LocalizedString.Create("MISSION_SUCCESS_SCROLLS_INCREASED_FORMAT", "Max Scrolls increased to {0}");

    /// <summary>The height of a line, and that of the whole list, which many lines share.</summary>
    private const float LineHeight = 40, ListHeight = 222;

    private const int LeastLines = 3;

    private readonly List<Group> _lines = [];

    [Set] public required PlayerXpBar PlayerXpBar { get; init; }
    [Set] public required Label RankBadgeNumber { get; init; }

    /// <summary>The panel that lists what the rank brings.</summary>
    [Set] public required Group RewardPanel { get; init; }
    [Set] public required SceneObject RankUpRewardTextGroup { get; init; }
    [Set] public required ObjectTemplate RewardTemplate { get; init; }

    [Set] public required DarkenButton ContinueButton { get; init; }

    private static Player Player => ProfileManager.Player;

    public override SceneModel DebugSceneModel() => PlayerRankUpModel.Sample();

    public override IEnumerator SetupAssetDependencies()
    {
        yield return Model.Response;
        // Marks the experience as shown, so that no toast follows.
        Player.SetLastToastedXp();
        Analytics.Instance.PlayerRankUp(Player);
    }

    public override IEnumerator SetupLayout()
    {
        var model = Model;
        if (!model.IsRevealed) PlayMusic();
        PlayerXpBar.Animation = _animation;
        PlayerXpBar.SetXpGained(model.XpGained);
        PlayerXpBar.SetRankAndXp(model.Stats.Level, model.XpStart);
        RankBadgeNumber.Text = Player.GetRankDisplay(model.Stats.Level);
        AddLines();
        ContinueButton.Setup(static _ => ModalManager.Instance.PopModal());
        _badgeHome = RankBadge.Rect.AnchoredPosition;
        if (model.IsRevealed) LoadResults();
        else PrepareForAnimatingResults();
        yield break;
    }

    private static void PlayMusic()
    {
        var fade = AudioManager.PlayAudioSetting.DefaultFadeAudioSetting();
        AudioManager.Instance.PlayAudioList([fade, fade], [ConfigManager.Data.Settings.BattleWinMusicId, AudioManager.SceneMusicId]);
    }

    /// <summary>First the rewards, then the new limits. Without any, there is no panel.</summary>
    private void AddLines()
    {
        List<(string Text, Asset? Picture)> lines = [.. Rewards(), .. Changes().Select(static change => (change, (Asset?)null))];
        var height = Math.Min(LineHeight, ListHeight / lines.Count);
        RewardPanel.Object.Active = lines.Count > 0;
        RewardPanel.Rect.SetSize(Axis.Vertical, height * Math.Max(LeastLines, lines.Count) + RewardPanel.Rect.Height);
        foreach (var (index, (text, picture)) in lines.Index())
        {
            var line = RewardTemplate.Make(RankUpRewardTextGroup);
            line.Need<RankUpLine>().Setup(text, picture, hasRule: index > 0);
            line.Rect.SetSize(Axis.Vertical, height);
            _lines.Add(line.Need<Group>());
        }
    }

    private IEnumerable<string> Changes()
    {
        var (before, now) = (Model.Stats, Player.Stats!);
        if (Model.Stamina is { } former && Player.Currencies?.GetValueOrDefault(ConfigManager.Data.Settings.StaminaCurrencyId) is { } stamina)
        {
            if (stamina.Amount == stamina.Max && former.Amount < stamina.Max) yield return $"{MISSION_SUCCESS_MAX_STAMINA_RESTORED}";
            if (former.Max < stamina.Max) yield return MISSION_SUCCESS_MAX_STAMINA_INCREASED_FORMAT.Format(stamina.Max);
        }
        if (before.MaxScrollsPerTeam != now.MaxScrollsPerTeam)
            yield return before.MaxScrollsPerTeam == 0
                ? $"{MISSION_SUCCESS_SCROLLS_UNLOCKED}"
                : MISSION_SUCCESS_SCROLLS_INCREASED_FORMAT.Format(now.MaxScrollsPerTeam);
        if (before.MaxRelicsPerTeam != now.MaxRelicsPerTeam)
            yield return before.MaxRelicsPerTeam == 0
                ? $"{MISSION_SUCCESS_RELICS_UNLOCKED}"
                : MISSION_SUCCESS_RELICS_INCREASED_FORMAT.Format(now.MaxRelicsPerTeam);
        if (Player.TeamGroups is [var first, ..] && Model.TeamsCount < first.Teams.Count)
            yield return MISSION_SUCCESS_MAX_TEAMS_INCREASED_FORMAT.Format(first.Teams.Count);
        if (before.MaxFriends < now.MaxFriends) yield return MISSION_SUCCESS_MAX_FRIENDS_INCREASED_FORMAT.Format(now.MaxFriends);
    }

    /// <summary>Includes all ranks that were gained at once; the last reward comes first. Currencies have a picture, everything else has a name.</summary>
    private IEnumerable<(string Text, Asset? Picture)> Rewards() =>
        from reward in LootUtils.CoalesceRewards(Model.Response.Payload?.RankUps.SelectMany(static rank => rank.Rewards), sortByType: false, itemTypes: null)
            .AsEnumerable().Reverse()
        let picture = reward.Type == LootItemType.Currency ? ConfigManager.Data.Currencies.GetValueOrDefault(reward.Id)?.Asset : null
        let name = LootUtils.NameOf(reward)
        // The amount of a hero or a relic is its level.
        select (picture is not null
            ? Util.Format("{0:N0}", reward.Amount)
            : reward.Type is LootItemType.Hero or LootItemType.Relic or LootItemType.Skin ? name : Util.Format("{1} x{0:N0}", reward.Amount, name), picture);
}
