namespace QV;

/// <summary>Marks classes that hold localised texts as constants.</summary>
public interface IStaticLocalizer;
