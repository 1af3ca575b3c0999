namespace QV;

/// <summary>Opens screens of the configuration, and a store with one offer of every kind.</summary>
public sealed class DebugScenesCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.Scenes;

    protected override void SetupLayout()
    {
        AddCategoryButton("Scenes");
        AddDebugDropdownInputField([.. ConfigManager.Data.DownloadableScenes.Keys.Order(StringComparer.Ordinal)],
            "Enter Scene ID here to set the dropdown below", id => Open(new DownloadableSceneModel(id)));
        AddButton("Go to Debug Store", static () => Open(new StoreCurrenciesSceneModel("debug-store")));
    }

    private static void Open(SceneModel screen)
    {
        SceneManager.Instance.PushScene(screen);
        ModalManager.Instance.ClearAllDismissibleModals();
    }
}
