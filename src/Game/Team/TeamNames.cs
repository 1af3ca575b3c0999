using System.Collections;
using QV.Profile;

namespace QV;

/// <summary>Returns the names of teams, and opens the window that changes them.</summary>
public static class TeamNames
{
    /// <summary>Returns the team's name, or a default with its number. The index starts at 0.</summary>
    public static string NameOf(Team team, int index) => team.Display == "" ? LocalizedCardStrings.TEAM_DISPLAY_FORMAT.Format(index + 1) : team.Display;

    /// <summary>Returns the name for the head of a team's page, where names of players are in capitals.</summary>
    public static string HeadingOf(Team team, int index) => team.Display == "" ? NameOf(team, index) : team.Display.ToCapitals();

    /// <summary>Asks the player for another name. An empty name keeps the old one. Run it on the screen that shows the name.</summary>
    /// <param name="renamed">Called when the name has changed. The next sync sends the name to the server.</param>
    public static IEnumerator Edit(int groupIndex, int teamIndex, Action renamed)
    {
        var team = TeamUtil.Instance.GetTeam(groupIndex, teamIndex);
        var name = new ModalAnswer<string>(accepted => ModalManager.Instance.PushModal(new InputFieldModalModel
        {
            HeaderText = $"{LocalizedCardStrings.TEAM_RENAME_HEADER}", Placeholder = $"{LocalizedCardStrings.TEAM_RENAME_PLACEHOLDER}",
            DefaultText = team.Display, CharacterLimit = ConfigManager.Data.Settings.PlayerDisplayMaxLength, Accepted = accepted,
        }));
        yield return name;
        if (name.Value is null or "" || name.Value == team.Display) yield break;
        TeamUtil.Instance.SetTeamDisplay(groupIndex, teamIndex, name.Value);
        renamed();
    }
}
