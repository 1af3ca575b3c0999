namespace QV;

/// <summary>Gives back what it has made before its view is set up anew.</summary>
public interface ITemplateAssetElementRecycler
{
    void Recycle();
}
