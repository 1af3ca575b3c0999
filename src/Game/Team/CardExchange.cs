using Vantorial.Engine;

namespace QV;

/// <summary>Shows how cards move within a team, and between the team and the list below. Create it before the team changes.</summary>
/// <param name="layer">Holds the cards that fly to the list.</param>
internal sealed class CardExchange(TeamCardSwapModel model, IReadOnlyList<TeamSlot> slots, CardTable list, SceneObject layer)
{
    private readonly List<(string? Id, CardPlace Place)> _before = [.. slots.Select((slot, position) => (model.IdAt(position), CardPlace.Of(slot.Taken.Rect)))];

    /// <summary>Plays the motions, after the slots show the changed team.</summary>
    public void Play()
    {
        var listed =
            list.VisibleCards().ToDictionary(static shown => OwnedItems.IdOf(shown.Item), static shown => (shown.Item, Place: CardPlace.Of(shown.Card.Rect)));
        foreach (var (position, slot) in slots.Index())
        {
            if (model.IdAt(position) is not { } id || id == _before[position].Id) continue;
            if (_before.Find(card => card.Id == id) is { Id: not null } previous) slot.Taken.Rect.FlyFrom(previous.Place);
            else if (listed.TryGetValue(id, out var source)) slot.Taken.Rect.FlyFrom(source.Place);
        }
        foreach (var (id, place) in _before)
            if (id is not null && model.PositionOf(id) == TeamCardSwapModel.None && listed.TryGetValue(id, out var target))
                FlyToList(target.Item, place, target.Place);
    }

    /// <summary>Flies a copy of the card, since the list clips its own cards.</summary>
    private void FlyToList(object item, CardPlace from, CardPlace to)
    {
        var card = CardTable.CardFor(item);
        card.Button.Enabled = false;
        card.Rect.SetParentAndCenter(layer);
        card.Rect.SetDimensionsWithCurrentAnchors(to.Size.X, to.Size.Y);
        if (layer.World.Renderer.TryToLocal(layer.Transform, to.Middle, out var place)) card.Rect.LocalPosition = new(place, 0);
        card.Rect.FlyFrom(from, card.Destroy);
    }
}
