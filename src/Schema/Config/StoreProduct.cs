namespace QV.Config;

public partial class StoreProduct
{
    public int GetLifetimeAmount() => Recurring ? Amount * RecurringCount : Amount;
}
