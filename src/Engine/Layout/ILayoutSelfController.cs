namespace Vantorial.Engine;

/// <summary>Resizes its own rectangle. Runs before controllers that arrange the children in it.</summary>
public interface ILayoutSelfController : ILayoutController;
