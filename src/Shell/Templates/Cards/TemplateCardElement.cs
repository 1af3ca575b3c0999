namespace QV;

/// <summary>Creates the card of one item at the size of its object. Replaces the previous card.</summary>
public abstract class TemplateCardElement : TemplateAssetElement
{
    protected T Place<T>() where T : ItemCard => Place(ChromeManager.Instance.Cards.MakeCard<T>());

    protected T Place<T>(T card) where T : ItemCard
    {
        Clear();
        card.Object.SetParent(Object);
        card.Object.Active = true;
        card.Rect.Fill();
        return card;
    }

    protected void Clear()
    {
        foreach (var previous in Object.Children.ToArray()) previous.Destroy();
    }
}
