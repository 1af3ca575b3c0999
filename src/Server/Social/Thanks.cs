namespace QV.Server;

public static class Thanks
{
    private const int MissionsKept = 10;

    /// <summary>Lets the player thank the helper of a mission. To be called when such a mission is won.</summary>
    public static void AllowThanks(this Player player, string missionInstanceId)
    {
        var missions = player.Notes.MissionsToThank;
        missions.Add(missionInstanceId);
        if (missions.Count > MissionsKept) missions.RemoveAt(0);
    }
}
