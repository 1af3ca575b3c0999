namespace Vantorial.Engine;

/// <summary>Sizes its own rectangle; it has its turn before those that place children in there.</summary>
public interface ILayoutSelfController : ILayoutController;
