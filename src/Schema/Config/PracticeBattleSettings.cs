namespace QV.Config;

public partial class PracticeBattleSettings : IRestrictedSituationProvider
{
    public List<string> GetAttackerSituationIds() => AttackerSituationIds;
    public List<string> GetDefenderSituationIds() => DefenderSituationIds;

    /// <summary>Returns what hero cards show where players practise against the defenders of guild wars.</summary>
    public IPvpActivity PvpActivityForGuildWar() => new PracticeBattleSettingsPvpActivity(GuildWarDefenderIconLeft, GuildWarDefenderIconRight,
        GuildWarAttackerIconLeft, GuildWarAttackerIconRight, [.. GuildWarDefenderSituationIds], [.. GuildWarAttackerSituationIds]);

    bool IRestrictedSituationProvider.CardIsAvailable(Profile.Hero hero) => false;
    bool IRestrictedSituationProvider.CardIsAvailable(Profile.Relic relic) => false;

    private sealed record PracticeBattleSettingsPvpActivity(string DefenderIconLeft, string DefenderIconRight, string AttackerIconLeft,
        string AttackerIconRight, List<string> DefenderSituationIds, List<string> AttackerSituationIds) : IPvpActivity;
}
