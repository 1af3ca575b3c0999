using QV.Profile;

namespace QV;

/// <summary>What teams are called, and the window in which players name them.</summary>
public static class TeamNames
{
    /// <summary>A team without a name is called by its place, from 0.</summary>
    public static string NameOf(Team team, int index) => team.Display == "" ? LocalizedCardStrings.TEAM_DISPLAY_FORMAT.Format(index + 1) : team.Display;

    /// <summary>An empty name keeps the old one.</summary>
    /// <param name="renamed">Called when the name has changed. The server hears of it with the next sync.</param>
    public static void Edit(int groupIndex, int teamIndex, Action renamed)
    {
        var team = TeamUtil.Instance.GetTeam(groupIndex, teamIndex);
        ModalManager.Instance.PushModal(new InputFieldModalModel
        {
            HeaderText = $"{LocalizedCardStrings.TEAM_RENAME_HEADER}", Placeholder = $"{LocalizedCardStrings.TEAM_RENAME_PLACEHOLDER}",
            DefaultText = team.Display, CharacterLimit = ConfigManager.Data.Settings.PlayerDisplayMaxLength,
            Accepted = name =>
            {
                if (name == "" || name == team.Display) return;
                TeamUtil.Instance.SetTeamDisplay(groupIndex, teamIndex, name);
                renamed();
            },
        });
    }
}
