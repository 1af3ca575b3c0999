namespace QV;

/// <summary>A skill in a running battle: its definition and its live state.</summary>
public abstract partial class AbstractSkill;
