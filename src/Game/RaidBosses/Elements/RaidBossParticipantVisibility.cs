using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Shows its object for some of the participants. Those who were called and haven't fought yet are pending.</summary>
public sealed class RaidBossParticipantVisibility : RaidBossParticipantElement
{
    public enum Type { IsFriend, NotFriend, IsMe, IsPending, NotPending }

    [Set(Name = "type")] public Type Who { get; init; }
    [Set] public bool Invert { get; init; }

    public override void Setup(RBParticipant participant, RaidBoss boss)
    {
        var (player, id) = (ProfileManager.Player, participant.Gamer.GamerId);
        var (isMe, isFriend) = (player?.BasicInfo?.GamerId == id, player?.Friends?.ContainsKey(id) == true);
        var isPending = participant is { Battles: 0, DamageAsDouble: 0 };
        Object.Active = Invert != Who switch
        {
            Type.IsFriend => !isPending && !isMe && isFriend,
            Type.NotFriend => !isPending && !isMe && !isFriend,
            Type.IsMe => isMe,
            Type.IsPending => isPending && !isMe,
            Type.NotPending => !isPending,
            _ => false,
        };
    }
}
