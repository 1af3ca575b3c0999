namespace QV;

/// <summary>The sections of the team's screens.</summary>
public enum TeamSegmentedBar { Team, Skins, Gear, HeroBook, Inventory }
