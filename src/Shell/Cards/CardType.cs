namespace QV;

/// <summary>The size of a hero's card: that of teams, or the large one with name and power.</summary>
public enum CardType
{
    Medium,
    Large,
}
