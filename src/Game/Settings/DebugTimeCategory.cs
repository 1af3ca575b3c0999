namespace QV;

/// <summary>Shows ids, marks the numbers of texts, and changes time and language.</summary>
public sealed class DebugTimeCategory : DebugCategory
{
    [PlayerPref(Default = 0)] private const string LocalizationDebugKey = "showLocalizationDebug";

    public override DebugCategoryOrder Order => DebugCategoryOrder.TimeAndLanguage;

    protected override void SetupLayout()
    {
        AddCategoryButton("Time/Language 🕰");
        AddButton(ConfigManager.Instance.IdsAreOn ? "Remove IDs for Name/Display" : "Show ID for Name/Display", static () =>
        {
            IdDisplayWriter.OverrideDisplaysWithIds();
            ModalManager.Instance.PopModal();
        });
        AddIntegerPreferenceToggleButton("Highlight Format Symbols", GameDataContext.MarksValuesKey);
        AddIntegerPreferenceToggleButton("Show Localization Debug", LocalizationDebugKey);
        AddButton("Time Travel", static () => Leave(new DebugTimeTravelModel()));
        AddButton($"Language {LocalizationManager.ActiveLanguage}", static () => Leave(new ChangeLanguageModel()));
    }
}
