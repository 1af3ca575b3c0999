namespace QV;

/// <summary>Marks an effect that runs until it is stopped, such as those of the board.</summary>
public interface IEndlessEffect;
