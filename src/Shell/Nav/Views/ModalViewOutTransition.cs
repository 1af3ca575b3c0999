namespace QV;

public sealed class ModalViewOutTransition() : ViewTransition(offScreen: true);
