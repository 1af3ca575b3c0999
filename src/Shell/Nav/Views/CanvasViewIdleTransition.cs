namespace QV;

public sealed class CanvasViewIdleTransition : ViewTransition;
