using System.Collections;

namespace QV;

public static class TeamSectionsExtension
{
    extension(ChromeManager chrome)
    {
        /// <summary>Sets up the bar of a team screen. It marks as seen what was new in the section that the player leaves.</summary>
        public IEnumerator SetToTeamSegmentedBar(string context, TeamSegmentedBar focusedTab) =>
            chrome.World.Service<TeamSections>().SetUp(chrome, context, focusedTab);
    }
}
