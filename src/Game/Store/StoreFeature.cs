using System.Collections;
using Vantorial.Engine;

namespace QV;

public sealed class StoreFeature : Feature
{
    public override void Register(World world)
    {
        world.Service<StoreProvider>().Store = new LocalBilling();
        world.Provide<RewardedAds>(new HouseAdverts());
    }

    /// <summary>Connects to the platform's store. What was paid before arrives in the background.</summary>
    public override IEnumerator? CatchUp()
    {
        StoreManager.Instance.Connect();
        return null;
    }

    public override void Restarted()
    {
        OffersManager.Instance.StopRoutines();
        StoreManager.Instance.HandleAppRestart();
    }
}
