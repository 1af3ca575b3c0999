namespace QV;

/// <summary>A store for a single currency, on a sheet above the current screen.</summary>
public abstract class CurrencyStoreModel : SceneModel
{
    public abstract string StoreId { get; }

    public override bool IsModal => true;
    public override string AnalyticsDetails => StoreId;
}
