using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object only where nothing is charged.</summary>
public sealed class LocalBillingSign : Component
{
    protected override void OnCreated() => Object.Active = World.Service<StoreProvider>().Store is LocalBilling;
}
