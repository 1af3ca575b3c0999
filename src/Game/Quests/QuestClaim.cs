using System.Collections;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>A claim by a button, which may be part of a toast or a modal. Further presses are ignored while it runs.</summary>
internal sealed class QuestClaim(Component button)
{
    private Routine? _claimRoutine;

    /// <param name="source">Runs the claim.</param>
    /// <param name="send">Sends the request.</param>
    /// <param name="present">Returns the results that the reward modal shows.</param>
    public void Start(Component source, Func<ThriftServer.Response<QuestClaimResponse>> send, Func<List<QuestClaimResult>, List<QuestClaimResult>> present)
    {
        if (_claimRoutine is not null) return;
        var (toast, modal) = (button.Object.GetAbove<ToastView>()?.ToastInfo, button.Object.GetAbove<IModalController>());
        if (toast is not null) ChromeManager.Instance.Chrome.HoldToast(toast, hold: true);
        _claimRoutine = source.StartRoutineFast(Perform(send, present, toast, modal));
    }

    private IEnumerator Perform(Func<ThriftServer.Response<QuestClaimResponse>> send, Func<List<QuestClaimResult>, List<QuestClaimResult>> present,
        ToastInfo? toast, IModalController? modal)
    {
        List<QuestClaimResult> results;
        try
        {
            var response = send();
            yield return response.Blocking();
            results = response.Payload?.Results ?? [];
        }
        finally
        {
            _claimRoutine = null;
            if (toast is not null) (toast.HoldOnScreen, toast.Skip) = (false, true);
        }
        if (modal?.SceneModel is { } around) around.RemoveFromStack = true;

        var hasRewards = LootUtils.CoalesceRewards(results.SelectMany(static result => result.Rewards), sortByType: false, null).Count > 0;
        if (hasRewards && present(results) is { Count: > 0 } shown) ModalManager.Instance.PushModal(QuestClaimModalModel.RewardsWithQuestClaimResults(shown));
        else if (modal is not null) ModalManager.Instance.PopModal();
        else SceneManager.Instance.ShowDueModalOrRefresh();
    }
}
