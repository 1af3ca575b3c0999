using Vantorial.Engine;

namespace QV;

/// <summary>Opens the store for gems or stamina above the current screen.</summary>
public sealed class CurrencyStoreButton : TemplateButton
{
    /// <summary>"Gem" or "Stamina".</summary>
    [Set] public string Store { get; set; } = "Gem";

    public override void OnButtonPressed(object? param)
    {
        LogNavigation(Store == "Gem" ? $"{Scene.StoreGems}" : $"{Scene.StoreStamina}");
        NavigationUtil.Open(NavigationUtil.Need($"Store/{Store}"));
    }
}
