using QV.Config;

namespace QV.Content;

/// <summary>The ranks in a guild, with what the leader and co-leaders read when they change a member's rank.</summary>
public sealed class GuildRanks : Chapter
{
    private const string HandOver = "{0} becomes the director, and you become a stage manager. Shall the house change hands?",
        OnlyDirector = "{0} holds keys of the house. Only the director can decide about that.";

    public override void Write()
    {
        var settings = Data.GuildSettings;
        (settings.GuildLeaderType, settings.GuildCoLeaderType) = (GuildMemberType.Leader, GuildMemberType.CoLeader);
        settings.CanSendGuildInvites = [GuildMemberType.Leader, GuildMemberType.CoLeader];

        const string top = "{0} is the director. There is nothing above but the fly loft.";
        Rank(GuildMemberType.Leader, "Director", "leader", promote: top, demote: "{0} stays the director until somebody else takes the chair.",
            kick: "{0} is the director. Nobody shows the director the door.", makeLeader: top);
        Rank(GuildMemberType.CoLeader, "Stage Manager", "co_leader",
            promote: "There is one chair above {0}, and you are sitting in it. You can only hand over the whole house.",
            demote: "Shall {0} hand in the keys and go back to a leading role?", kick: "{0} has to go, and the keys stay here. What shall the letter say?",
            coLeaderPromote: OnlyDirector, coLeaderDemote: OnlyDirector, coLeaderKick: OnlyDirector);
        Rank(GuildMemberType.Member1, "Leading Role", "officer",
            promote: "Shall {0} become a stage manager? That comes with keys, and with everybody's problems.",
            demote: "Shall {0} swap the leading role for a supporting one?", coLeaderPromote: "Only the director hands out keys. Put in a good word for {0}!");
        Rank(GuildMemberType.Member2, "Supporting Role", "elder", promote: "Shall {0} get a leading role? The name would be on the poster.",
            demote: "Shall {0} become a walk-on again?");
        Rank(GuildMemberType.Member3, "Walk-on", "member", promote: "Shall {0} get a supporting role? There are lines to learn.",
            demote: "{0} already carries the spear at the back. There is nothing below that.");
    }

    /// <param name="coLeaderPromote">What co-leaders read, if it is not what the leader reads. This also holds for the other actions.</param>
    private void Rank(GuildMemberType type, string name, string icon, string promote, string demote,
        string kick = "{0} has to leave the guild. What shall the letter say?",
        string makeLeader = HandOver, string? coLeaderPromote = null, string? coLeaderDemote = null, string? coLeaderKick = null)
    {
        var (forLeader, forCoLeader) = ((Promote: Text(promote), Demote: Text(demote), Kick: Text(kick)),
            (Promote: Text(coLeaderPromote ?? promote), Demote: Text(coLeaderDemote ?? demote), Kick: Text(coLeaderKick ?? kick)));
        Data.GuildMemberTypeDisplays[type] = new()
        {
            GuildMemberType = type, Display = Text(name), DisplayOrder = Data.GuildMemberTypeDisplays.Count,
            IconAssetId = AssetOf($"pictures/icons/guild/{icon}"),
            // The screens choose between the two by whether the action is allowed.
            LeaderPromoteFormat = forLeader.Promote, LeaderCannotPromoteFormat = forLeader.Promote, LeaderDemoteFormat = forLeader.Demote,
            LeaderCannotDemoteFormat = forLeader.Demote,
            CoLeaderPromoteFormat = forCoLeader.Promote, CoLeaderCannotPromoteFormat = forCoLeader.Promote, CoLeaderDemoteFormat = forCoLeader.Demote,
            CoLeaderCannotDemoteFormat = forCoLeader.Demote,
            MakeLeaderFormat = Text(makeLeader), LeaderKickMemberFormat = forLeader.Kick, CoLeaderKickMemberFormat = forCoLeader.Kick,
            CoLeaderCannotKickMemberFormat = forCoLeader.Kick,
        };
    }
}
