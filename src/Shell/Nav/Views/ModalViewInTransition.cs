namespace QV;

public sealed class ModalViewInTransition : ViewTransition;
