using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>What updates of the profile tell about the player's way. The analytics front puts its own in place with <c>World.Provide</c>.</summary>
public class ProfileAnalytics
{
    public static ProfileAnalytics Current => World.Current.Service<ProfileAnalytics>();

    public virtual void TutorialStep(string state) { }
    public virtual void ChangeLeaderboardUp(Leaderboard leaderboard, int from, int to) { }
    public virtual void GuildMemberCountChange(GuildInfo guild, int from, int to) { }
}
