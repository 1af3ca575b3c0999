namespace QV.Content;

/// <summary>Who fills the leaderboards beside bots and their guilds: walk-ons, whose names are put together, and touring troupes.</summary>
public sealed class Rivals : Chapter
{
    public override void Write()
    {
        Rules.WalkOns = new(
            ["Ada", "Basil", "Cecily", "Dorian", "Edith", "Felix", "Greta", "Hugo", "Imogen", "Jonah", "Kitty", "Leopold", "Maud", "Ned", "Olive", "Prosper",
                "Queenie", "Rowan", "Selma", "Thaddeus", "Una",
                "Victor", "Willa", "Yara", "Zeno", "Amos", "Bettina", "Cyril", "Dahlia"],
            ["Applecart", "Bodkin", "Candlewick", "Dewdrop", "Elderflower", "Fiddle", "Gingham", "Hopscotch", "Inkwell", "Jigsaw", "Kettledrum", "Lamplight",
                "Marmalade", "Nutmeg", "Oakapple", "Patchwork",
                "Quince", "Ragtime", "Spindle", "Teacup", "Umber", "Violin", "Weathercock", "Yarrow", "Zither", "Acorn", "Bramwell", "Cartwheel", "Dovetail"]);
        Troupe("The Paper Armada", "BOAT", "anchor", Locations.RainMachine);
        Troupe("The Balcony Owls", "OWLS", "owl", Locations.RoyalBox);
        Troupe("Mossy Thimbles", "MOSS", "thimble", Locations.Wardrobe);
        Troupe("The Encore Society", "ENCR", "star", Locations.OrchestraPit);
        Troupe("Keys and Candles", "KEYS", "key", Locations.TicketBooth);
        Troupe("The Travelling Teapots", "TEAS", "lantern", Locations.StageDoor);
        Troupe("Wagon Eleven", "WGN11", "snail", Locations.PropRoom);
        Troupe("The Rainy Day Players", "RAIN", "mushroom", Locations.RainMachine);
        Troupe("Moonlight Removals", "MOVE", "moon", Locations.FlyLoft);
        Troupe("The Spare Moustaches", "MSTCH", "mask", Locations.Wardrobe);
        Troupe("Sparrows of Fortune", "SPARW", "feather", Locations.CheapSeats);
        Troupe("The Last Tram Home", "TRAM", "flame", Locations.LampRoom);
    }

    private void Troupe(string name, string tag, string emblem, string location) => Rules.TouringTroupes.Add(new(name, tag, emblem, location));
}
