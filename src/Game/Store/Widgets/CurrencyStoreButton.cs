using Vantorial.Engine;

namespace QV;

/// <summary>Opens the store for gems or stamina above the current screen.</summary>
public sealed class CurrencyStoreButton : TemplateButton
{
    public enum Kind { Gem, Stamina }

    [Set] public Kind Store { get; set; }

    /// <summary>Whether the modal with the button is still open when the store closes.</summary>
    [Set] public bool KeepsModal { get; set; }

    public override void OnButtonPressed(object? param)
    {
        if (!KeepsModal) NavigationUtil.LeaveModal(this);
        LogNavigation(Store == Kind.Gem ? $"{Scene.StoreGems}" : $"{Scene.StoreStamina}");
        NavigationUtil.Open(NavigationUtil.Need($"Store/{Store}"));
    }
}
