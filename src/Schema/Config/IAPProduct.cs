namespace QV.Config;

/// <summary>A product of the platform's store. Its offer tells what it sells here; without one, a store product refers to it.</summary>
public partial class IAPProduct
{
    /// <summary>The id in the platform's store, which receipts and prices refer to.</summary>
    public string VendorProductId => GoogleProductId;

    public static IAPProduct? IAPProductFromPlatformId(Data data, string vendorProductId) =>
        data.IapProducts.Values.FirstOrDefault(product => product.VendorProductId == vendorProductId);

    public static PurchasableOffer? OfferFromPlatformId(Data data, string vendorProductId) => IAPProductFromPlatformId(data, vendorProductId)?.Offer;

    /// <summary>Returns the store product that is sold, or null if an offer of another kind is.</summary>
    public StoreProduct? FindStoreProduct(Data data) => Offer switch
    {
        null => data.StoreProducts.Values.FirstOrDefault(product => product.IapProductId == IapProductId),
        { OfferType: PurchasableOfferType.LegacyStoreProduct } => data.StoreProducts.GetValueOrDefault(Offer.OfferId),
        { OfferType: PurchasableOfferType.Gem } => data.GemOffers.GetValueOrDefault(Offer.OfferId)?.StoreProduct,
        { OfferType: PurchasableOfferType.GemPass } => data.GemPassOffers.GetValueOrDefault(Offer.OfferId)?.StoreProduct,
        _ => null,
    };
}
