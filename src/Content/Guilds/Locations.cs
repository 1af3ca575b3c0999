using QV.Config;

namespace QV.Content;

/// <summary>The places in the theatre where players and guilds can be at home.</summary>
public sealed class Locations : Chapter
{
    public const string RoyalBox = "royal_box", TicketBooth = "ticket_booth", CheapSeats = "cheap_seats", OrchestraPit = "orchestra_pit",
        PromptBox = "prompt_box", Trapdoor = "trapdoor",
        RainMachine = "rain_machine", FlyLoft = "fly_loft", LampRoom = "lamp_room", PropRoom = "prop_room", Wardrobe = "wardrobe", StageDoor = "stage_door";

    public override void Write()
    {
        Location(Data.GuildSettings.AnyLocationId = "anywhere", "Anywhere", section: 0, hideInUi: true);
        Location(Data.GuildSettings.UnknownLocationId = "somewhere", "Somewhere", section: 0, hideInUi: true);
        Location(RoyalBox, "Royal Box", section: 1);
        Location(TicketBooth, "Ticket Booth", section: 1);
        Location(CheapSeats, "Cheap Seats", section: 1);
        Location(OrchestraPit, "Orchestra Pit", section: 2);
        Location(PromptBox, "Prompt Box", section: 2);
        Location(Trapdoor, "Trapdoor", section: 2);
        Location(RainMachine, "Rain Machine", section: 3);
        Location(FlyLoft, "Fly Loft", section: 3);
        Location(LampRoom, "Lamp Room", section: 3);
        Location(PropRoom, "Prop Room", section: 4);
        Location(Wardrobe, "Wardrobe", section: 4);
        Location(StageDoor, "Stage Door", section: 4);
    }

    private void Location(string id, string name, int section, bool hideInUi = false) =>
        Data.Locations[id] = new(id, Text(name), AssetOf($"pictures/icons/locations/{id}"), Data.Locations.Count, section, hideInUi, analyticsLabel: id);
}
