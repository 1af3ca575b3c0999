namespace QV;

public sealed class CanvasViewInTransition : ViewTransition;
