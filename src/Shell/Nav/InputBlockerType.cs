namespace QV;

public enum InputBlockerType
{
    Unknown = 0,
    App = 1,
    Scene = 2,
    Modal = 3,
    Popup = 4,
}
