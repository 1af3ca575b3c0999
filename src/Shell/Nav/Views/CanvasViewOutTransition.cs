namespace QV;

public sealed class CanvasViewOutTransition() : ViewTransition(offScreen: true);
