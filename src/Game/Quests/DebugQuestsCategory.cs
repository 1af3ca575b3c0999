using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Debug;
using Vantorial.Engine;

namespace QV;

/// <summary>Changes the player's quests, and shows their messages.</summary>
public sealed class DebugQuestsCategory : DebugCategory
{
    private const string Hint = "Enter Quest ID...";

    public override DebugCategoryOrder Order => DebugCategoryOrder.Quests;

    private static Data Data => ConfigManager.Data;

    protected override void SetupLayout()
    {
        var quests = Data.Quests.Values.OrderBy(static quest => quest.Priority).ThenBy(static quest => quest.QuestId, StringComparer.Ordinal).ToList();
        List<string> ids = [.. Data.Quests.Keys.Order(StringComparer.Ordinal)];
        AddCategoryButton("Quests");
        AddButton("Debug Quest Claim", () => ShowClaim(results: 1));
        AddButton("Debug Bulk Quest Claim", () => ShowClaim(results: 3));
        AddButton("Reset All Quests", static () => new ResetAllQuestsRequest());
        AddLabel("Reset Quest Progress:");
        AddDebugDropdownInputField(ids, Hint, id => Send(new ResetQuestRequest(id)));
        AddLabel("Start At Quest:");
        AddDebugDropdownInputField(ids, Hint, id => Send(new StartAtQuestRequest(id)));
        AddLabel("Show Start Quest Modal/Toast:");
        AddDebugDropdownInputField(ids, Hint, static id =>
        {
            var quest = Data.Quests[id];
            ShowMessage(id, "a start", quest.StartMessageNotificationType, quest.StartMessageAssetId, quest.StartMessageTemplateIds,
                quest.StartMessageTemplatePrefetch);
        });
        AddLabel("Show End Quest Modal/Toast:");
        AddDebugDropdownInputField(ids, Hint, static id =>
        {
            var quest = Data.Quests[id];
            ShowMessage(id, "an end", quest.EndMessageNotificationType, quest.EndMessageAssetId, quest.EndMessageTemplateIds,
                quest.EndMessageTemplatePrefetch);
        });
        AddLabel("Complete Quest:");
        AddDebugDropdownInputField(ids, Hint, id => Send(new SetQuestCompletedRequest(id)));
        AddLabel("Set Progress N-1 Quest:");
        AddDebugDropdownInputField(ids, Hint, id => Send(new SetQuestProgressRequest(id, Math.Max(0, Data.Quests[id].Quantity - 1))));
        AddButton("Copy All Quest IDs to Clipboard", () =>
            Screen.World.Service<Clipboard>().Text = string.Concat(quests.Select(static quest => $"{quest}\n")));
    }

    /// <summary>Shows made-up rewards of random quests.</summary>
    private void ShowClaim(int results)
    {
        var random = Screen.World.Random;
        ModalManager.Instance.PushModal(QuestClaimModalModel.RewardsWithQuestClaimResults(Enumerable.Range(1, results).Select(result =>
            new QuestClaimResult(Data.Quests.GetAt(random.Next(Data.Quests.Count)).Key, [.. Enumerable.Range(1, 10).Select(reward =>
                new Reward(Data.Currencies.GetAt(random.Next(Data.Currencies.Count)).Key, LootItemType.Currency, 10 * (results == 1 ? reward : result)))]))));
    }

    private static void ShowMessage(string id, string kind, QuestNotificationType? type, string? assetId, List<string>? templateIds,
        List<TemplatePrefetch>? prefetch)
    {
        var asset = Data.Assets.GetValueOrDefault(assetId ?? "");
        if (type == QuestNotificationType.Modal)
        {
            var modal = TemplateAssetModalModel.ModelForAsset(asset, templateIds, prefetch);
            modal.AppearAnimation = modal.DisappearAnimation = TemplateAssetModalModel.Animation.Scale;
            ModalManager.Instance.PushModal(modal);
        }
        else if (type == QuestNotificationType.Toast && asset is not null)
            ChromeManager.Instance.Chrome.QueueLocalToast(new TemplateViewToastInfo
            {
                Asset = asset, TemplateIds = templateIds ?? [], TemplatePrefetch = prefetch ?? [],
            });
        else ErrorPopup.ShowAlertOne("Error", $"Quest {id} doesn't have {kind} message notification type", LocalizedButtonStrings.OK_UPPERCASE);
    }
}
