using QV.Protocol;

namespace QV;

/// <summary>A rank that the player has gained. Stores the previous state for comparison.</summary>
public sealed class PlayerRankUpModel : SceneModel
{
    private PlayerRankUpModel(ThriftServer.Response<ProfileClaimRankUpResponse> response)
    {
        var player = ProfileManager.Player;
        Response = response;
        Stats = player.Stats!;
        XpStart = player.GetLastToastedXp();
        XpGained = player.GetToastableXp();
        Stamina = player.Currencies?.GetValueOrDefault(ConfigManager.Data.Settings.StaminaCurrencyId);
        TeamsCount = player.TeamGroups is [var first, ..] ? first.Teams.Count : 0;
    }

    public override Scene Scene => Scene.PlayerRankUp;
    public override bool IsModal => true;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.VictoryLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.StatusBarBackgroundHidden;

    public ThriftServer.Response<ProfileClaimRankUpResponse> Response { get; }

    // --- Before the new rank. The response replaces these records in the profile.
    public Profile.Stats Stats { get; private init; }
    public Profile.Currency? Stamina { get; }
    public int TeamsCount { get; }
    public int XpStart { get; private init; }
    public int XpGained { get; private init; }

    /// <summary>Whether the celebration has been shown. It then opens in its final state, without the music.</summary>
    public bool IsRevealed { get; set; }

    public static bool ShouldShowPlayerRankUpModal(SceneModel? sceneModel, IReadOnlyList<SceneRecord> modalStack) =>
        sceneModel?.Interruptions.HasFlag(Interruptions.Promotions) == true
        && ProfileManager.Player is { Stats: not null } player && !player.IsAtMaxPlayerRank() && player.HasPendingRankUp()
        && !modalStack.Any(static record => record.Model.Scene == Scene.PlayerRankUp);

    /// <summary>Creates a model that no rank is claimed for.</summary>
    public static PlayerRankUpModel Sample()
    {
        var (player, now) = (ProfileManager.Player, ProfileManager.Player.Stats!);
        Config.LootItemType currency = Config.LootItemType.Currency;
        return new(ThriftServer.MockRequest(
            ThriftServer.Request.For(new ProfileClaimRankUpRequest()),
            new ProfileClaimRankUpResponse(
                [new([new(ConfigManager.Data.Settings.GoldCurrencyId, currency, 2000), new(ConfigManager.Data.Settings.HardCurrencyId, currency, 10)])])))
        {
            Stats = new(Math.Max(0, now.Level - 1), now.MaxFriends - 1, now.MaxHeroes, now.MaxRelicsPerTeam, now.MaxScrollsPerTeam, 0, 0, 0),
            XpStart = Math.Max(0, player.GetXpToRank(now.Level) - 25), XpGained = player.GetXp() + 25,
        };
    }

    /// <summary>Claims the rank immediately.</summary>
    public static PlayerRankUpModel CreateRankUpModel() => new(ThriftServer.Instance.Send(new ProfileClaimRankUpRequest()));
}
