namespace QV;

/// <summary>An effect that goes on until it is told to end, as those of the board do.</summary>
public interface IEndlessEffect;
