namespace QV;

/// <summary>What a press on a team does in the list of teams.</summary>
public enum TeamSelectionMode { None, ListSelection, CopyFrom, CopyTo, ReorderFrom, ReorderTo, ReorderToOptions }
