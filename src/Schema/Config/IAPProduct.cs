namespace QV.Config;

public partial class IAPProduct
{
    public string VendorProductId => GoogleProductId;
}
