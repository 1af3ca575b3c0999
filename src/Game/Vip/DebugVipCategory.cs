using System.Collections;
using QV.Protocol.Debug;

namespace QV;

public sealed class DebugVipCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.Vip;

    protected override void SetupLayout()
    {
        AddCategoryButton("VIP (Super You) 🤓");
        AddButton("VIP Level Up", static () => new VipAddLevelRequest(1));
        AddButton("VIP Add 20 XP", static () => new VipAddXpRequest(20));
        AddButton("VIP Add 100 XP", static () => new VipAddXpRequest(100));
        AddButton("VIP Renew Now", static () => new VipDebugRenewRequest());
        AddButton("VIP Expire Now", static () => new VipDebugExpireRequest());
        AddButton("VIP Give Trial", static () => new VipDebugGiveTrialRequest());
        AddButton("VIP Reset Level", static () => new VipResetLevelRequest());
        AddButton("VIP Reset Activation", static () => new VipDebugResetActivationRequest());
        AddButton("VIP Reset Receipt", ResetReceipt);
    }

    /// <summary>Ends the subscription. Its purchase is named if the platform's store lists it.</summary>
    private IEnumerator ResetReceipt()
    {
        var request = new VipDebugRemoveSubscriptionReceiptRequest(preview: true);
        yield return StoreManager.Instance.DebugFetchUnfinished(purchases =>
        {
            if (purchases.FirstOrDefault(static bought => bought.ItemType == VendorPurchase.Subscription) is { } subscription)
                request.GooglePayload = new(subscription.OriginalJson, subscription.Signature);
        });
        Send(request);
    }
}
