using QV;

namespace Vantorial.Bench;

internal static class MainMenu
{
    /// <summary>Ends the tutorial, which would open a battle, and opens the main menu.</summary>
    public static void Open()
    {
        TutorialManager.Instance.States.Clear();
        SceneManager.Instance.PushScene(new MainMenuSceneModel());
    }
}
