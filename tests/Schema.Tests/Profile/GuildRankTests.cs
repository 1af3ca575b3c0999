using QV;
using QV.Config;
using static QV.Config.GuildMemberType;
using static QV.GuildUtils.ButtonState;

namespace Vantorial.Schema.Tests;

public sealed class GuildRankTests
{
    private static readonly GuildMemberType[] Ladder = [Leader, CoLeader, Member1, Member2, Member3];

    private readonly GuildSettings _settings = new() { GuildLeaderType = Leader, GuildCoLeaderType = CoLeader, CreateRank = 4 };

    [Theory]
    [InlineData(Leader, CoLeader, ShowDarkened, Show, Show)]
    [InlineData(Leader, Member1, Show, Show, Show)]
    [InlineData(Leader, Member3, Show, ShowDarkened, Show)]
    [InlineData(CoLeader, Leader, ShowDarkened, ShowDarkened, ShowDarkened)]
    [InlineData(CoLeader, CoLeader, ShowDarkened, ShowDarkened, ShowDarkened)]
    [InlineData(CoLeader, Member1, ShowDarkened, Show, Show)]
    [InlineData(CoLeader, Member2, Show, Show, Show)]
    [InlineData(CoLeader, Member3, Show, ShowDarkened, Show)]
    [InlineData(Member1, Member3, Hide, Hide, Hide)]
    public void Ranks_decide_who_promotes_demotes_and_removes_whom(GuildMemberType you, GuildMemberType member, GuildUtils.ButtonState promote,
        GuildUtils.ButtonState demote, GuildUtils.ButtonState kick) =>
        Assert.Equal((promote, demote, kick),
            (GuildUtils.PromoteButtonState(_settings, you, member, Ladder), GuildUtils.DemoteButtonState(_settings, you, member, Ladder),
            GuildUtils.KickButtonState(_settings, you, member)));

    [Theory]
    [InlineData(Leader, 2, ShowDarkened)]
    [InlineData(Leader, 3, Show)]
    [InlineData(CoLeader, 3, Hide)]
    public void Only_members_who_could_found_a_guild_can_become_leader(GuildMemberType you, int storedLevel, GuildUtils.ButtonState expected) =>
        Assert.Equal(expected, GuildUtils.MakeLeaderButtonState(_settings, you, storedLevel));
}
