namespace QV;

public sealed class ModalViewIdleTransition : ViewTransition;
