namespace QV;

/// <summary>Puts prepared teams into the player's first one.</summary>
public sealed class DebugTeamsCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.Teams;

    protected override void SetupLayout()
    {
        AddCategoryButton("Teams 🎢");
        foreach (var team in ConfigManager.Data.DebugTeams.Values.OrderBy(static team => team.DisplayOrder))
            AddButton(team.Display, () => DebugTeamRequests.Create(team.Display, team.HeroStrings, team.RelicStrings));
    }
}
