namespace QV;

/// <summary>Marks classes that hold texts in the player's language as constants.</summary>
public interface IStaticLocalizer;
