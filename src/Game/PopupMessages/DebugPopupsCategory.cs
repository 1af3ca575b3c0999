using Vantorial.Engine;

namespace QV;

/// <summary>Shows messages of the configuration, whether they are due or not.</summary>
public sealed class DebugPopupsCategory : DebugCategory
{
    private const int SeveralPopups = 3;

    public override DebugCategoryOrder Order => DebugCategoryOrder.Popups;

    protected override void SetupLayout()
    {
        var data = ConfigManager.Data;
        var disabled = data.PopupMessages.Values.ToLookup(
            static message => message.Gate2 is { } gate && Gate2Helpers.IsDisabled(gate), static message => message.PopupMessageId);
        List<string> popupIds = [.. disabled[false].Order(StringComparer.Ordinal)];
        AddCategoryButton("Popups");
        AddDebugDropdownInputField(popupIds, "Enter Popup ID here to set the dropdown below", Show);
        AddDebugDropdownInputField([.. disabled[true].Order(StringComparer.Ordinal)], "Disabled Popup IDs", Show);
        AddButton("Push Next Popup", static () =>
        {
            var next = PopupMessagesManager.Instance.GetActivePopupMessages()
                .OrderByDescending(static message => message.Instant).ThenBy(static message => message.DisplayOrder).FirstOrDefault();
            if (next is not null) Show(next.PopupMessageId);
        });
        AddButton("Push random popups", () =>
        {
            Screen.Model.RemoveFromStack = true;
            var messages = data.PopupMessages.Keys.OrderBy(_ => Screen.World.Random.Next()).Take(SeveralPopups);
            ModalManager.Instance.PushModals(messages.Select(static id => new PopupMessageModalModel(id)));
        });
        AddButton("Copy All Popup IDs to Clipboard", () => Screen.World.Service<Clipboard>().Text = string.Concat(popupIds.Select(static id => $"{id}\n")));
        AddButton("Show IDFA for new user", () =>
        {
            if (data.LegalSettings!.InitialIosOptInPrefabId is not { Length: > 0 } question)
            {
                ErrorPopup.ShowAlertOne("Error", "This release doesn't ask about advertising ids.", LocalizedButtonStrings.OK_UPPERCASE);
                return;
            }
            if (TemplateAssetModalModel.ModelForTemplatePrefabId(question) is not { } modal) return;
            modal.AppearAnimation = modal.DisappearAnimation = TemplateAssetModalModel.Animation.Scale;
            ModalManager.Instance.PushModal(modal);
        });
    }

    private static void Show(string id)
    {
        Vantorial.Engine.World.Current.Log.Info($"Showing popup: {id}");
        ModalManager.Instance.PushModal(new PopupMessageModalModel(id));
    }
}
