namespace QV.Profile;

public partial class RaidBoss
{
    public enum State { Victory, Killed, Escaped, Full, New, Active, MVP, None }

    public enum RallyState { NotAttacked, AvailableForRallyObjective, Available, AlreadyRallied, BossFull }
}
