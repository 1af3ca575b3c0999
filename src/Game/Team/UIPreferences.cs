namespace QV;

/// <summary>The team that screens show by default. Kept until the game exits.</summary>
public sealed class UIPreferences : Singleton<UIPreferences>
{
    private const int NotTaken = -1;

    private int _defaultTeamIndex = NotTaken, _defaultTeamGroupIndex = NotTaken;

    private static Profile.Preferences? Stored => ProfileManager.Player?.Preferences;

    public int DefaultTeamGroupIndex
    {
        get
        {
            // It comes first: its first use resets these defaults.
            var groups = TeamUtil.Instance.TeamGroupList;
            if (_defaultTeamGroupIndex < 0) _defaultTeamGroupIndex = Stored?.LastUsedGroupIndex ?? 0;
            if (_defaultTeamGroupIndex >= groups.Count) _defaultTeamGroupIndex = _defaultTeamIndex = 0;
            return _defaultTeamGroupIndex;
        }
        set => _defaultTeamGroupIndex = value;
    }

    public int DefaultTeamIndex
    {
        get
        {
            var groups = TeamUtil.Instance.TeamGroupList;
            if (_defaultTeamIndex < 0) _defaultTeamIndex = Stored?.LastUsedTeamIndex ?? 0;
            if (groups is not [var first, ..] || _defaultTeamIndex >= first.Teams.Count) _defaultTeamIndex = 0;
            return _defaultTeamIndex;
        }
        set => _defaultTeamIndex = value;
    }

    /// <summary>Resets the preferences after a change of account.</summary>
    public void Forget() => _defaultTeamIndex = _defaultTeamGroupIndex = NotTaken;
}
