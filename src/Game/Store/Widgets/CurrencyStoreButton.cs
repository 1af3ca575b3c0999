using Vantorial.Engine;

namespace QV;

/// <summary>Opens the store for gems or stamina above the current screen.</summary>
public sealed class CurrencyStoreButton : TemplateButton
{
    /// <summary>"Gem" or "Stamina".</summary>
    [Set] public string Store { get; set; } = "Gem";

    /// <summary>Whether the modal with the button is still open when the store closes.</summary>
    [Set] public bool KeepsModal { get; set; }

    public override void OnButtonPressed(object? param)
    {
        if (!KeepsModal) NavigationUtil.LeaveModal(this);
        LogNavigation(Store == "Gem" ? $"{Scene.StoreGems}" : $"{Scene.StoreStamina}");
        NavigationUtil.Open(NavigationUtil.Need($"Store/{Store}"));
    }
}
