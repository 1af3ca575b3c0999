namespace QV;

public interface IPopupController : IController
{
    string GetName();
    void OnScrimPressedCallback();
}
