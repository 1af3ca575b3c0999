using QV.Server;

namespace QV.Content;

/// <summary>What bots say in the chat of their guild, and write to players.</summary>
public sealed class SmallTalk : Chapter
{
    public override void Write()
    {
        Rules.Talk = new([], [], [], []);
        Conversations();
        Replies();

        Lines(BotLines.NewMember, "Welcome, {0}! The second hook from the left is yours.", "{0}! Finally somebody who can reach the top shelf.",
            "Hello, {0}. Have a biscuit, they only look like props.");
        Lines(BotLines.Departure, "It is quieter without {0}. I don't like it.", "{0} has left a glove. They always come back for the glove.",
            "Who gets the hook of {0} now? Asking for my hat.");
        Lines(BotLines.RaidBoss, "Something very large is breathing behind the curtain. Who comes along?",
            "All hands on stage! And somebody bring a longer ladder.", "I wanted to measure the boss. I ran out of tape.");
        Lines(GuildWarLines.WarWon, "We have won! I have hugged everybody, and one coat stand.", "Victory! The other guild sends its compliments, and a bill.",
            "I knew it. I also knew the opposite, to be safe.");
        Lines(GuildWarLines.WarLost, "We lost, but we looked splendid.", "Next time we fight after lunch.",
            "The other guild was better. There, I have said it. Never again.");
        Lines(GuildWarLines.AttackFailed, "I lost. But I lost in costume.", "{0} has kept the whole team. And my hat.", "I only wanted to ask {0} the way.",
            "That was a rehearsal. I say that every time.");
        Lines(GuildWarLines.HeroFell, "One of {0}'s heroes sits down. The others pretend not to look.", "{0} is missing somebody now. I am missing a shoe.", "Please count the heroes of {0} again. I did something.");
        Lines(GuildWarLines.TeamFell, "{0} is alone on the stage. What a monologue.", "The whole team of {0}! I have surprised everybody, mostly me.",
            "Somebody bring {0} a chair, and five blankets.");
        Lines(GuildWarLines.WarBegins, "Drums out, lamps up! Who takes the big green one?", "I have polished my sword. Now it slips.",
            "Good luck, everybody. Good luck to the others too, they will need it.");
        Lines(GuildWarLines.WarHalfTime, "Half time! There is soup behind the barricade.", "Half of it is over. I have used up all my courage and most of my tea.",
            "Half time. Has anybody counted? I only have ten fingers.");
        Lines(GuildWarLines.WarLastHour, "Last hour! Whoever still has an attack: now, please.", "One hour left. My knees know it already.",
            "The lamps go out in an hour. So do I.");
        Lines(GuildWarLines.Praise, "{0}! I have thrown my hat into the air. It is still up there.", "Did you see {0}? The front row has to be repainted.",
            "Three cheers for {0}! Two now, one after supper.");
        Lines(GuildWarLines.DefendersAttacked, "{0}, they are at your defenders!", "{0}, somebody is knocking at your door with an axe.",
            "{0}, your heroes have visitors. They didn't bring cake.");
        Lines(GuildWarLines.Taunt, "They sent the one with the umbrella again.", "Is that your best team, or is it laundry day?");
        Lines(GuildWarLines.TauntAnswer, "It isn't raining.", "Both. Mind the wet floor.");
        Lines(BotLines.Gift, "{0} has sent me something! It rattles. I love it.", "A present from {0}! I will open it slowly, over a week.",
            "Thank you, {0}! My cat has already moved into the box.");
        Lines(BotLines.RareHero, "{0} has a new star in the troupe! Nobody stare. I am staring.", "Have you seen whom {0} has brought? I had to sit down.",
            "A rare guest with {0}! Hide the chipped cups.");

        Lines(BotLines.Application, "I can juggle lanterns. Lit ones, on good days.", "I bring my own feather.",
            "I am small, but I count double at the buffet.",
            "My last guild was eaten by moths. May I come in?", "I heard that you have a sofa.", "I play everything except the trumpet. You are welcome.");
        Lines(BotLines.Invitation, "We have seen your last battle. We have no idea how you did that. Do come!",
            "There is a free hook here, and it has started to talk about you.",
            "We need somebody with your nose for gems.", "Join us! There is soup, and nobody counts the spoons.");
        Lines(BotLines.Welcome, "Come in, come in! There is a draught.", "We have voted. It was unanimous, except for the cat.",
            "Yes! You had us at the biscuits.");
        Lines(BotLines.RankTooLow, "Not yet. Come back when your rank has grown a little. We will leave the lamp on.");
        Lines(BotLines.HouseFull, "We are full to the rafters, and somebody is already asleep up there.");
        Lines(BotLines.StaysInGuild, "That is kind! But I have only just hung up my coat here.", "I would love to, but I owe this guild a ladder.",
            "Thank you, no. My costume is still drying.");
        Lines(BotLines.Shy, "I have too many friends already: two.", "I am shy in writing. Wave at me from the stage instead!");
    }

    private void Conversations()
    {
        Conversation("1 Has anyone seen my shield? It is the very large one.", "2 You are standing behind it.", "1 Again.");
        Conversation("1 The prompter says that I forget my lines.", "2 And what did you answer?", "1 I don't remember.");
        Conversation("1 Is it normal that the dragon purrs?", "2 At which end?", "1 I didn't dare to ask.");
        Conversation("1 I have found eleven left gloves.", "2 Then the octopus is back.", "3 He says hello. Several times.");
        Conversation("1 Who has eaten the paper apple?", "2 It looked real.", "1 That is the nicest thing anybody has ever said about my painting.");
        Conversation("1 I am early today!", "2 It is Tuesday.", "1 And?", "2 The play was on Monday.");
        Conversation("1 Please stop feeding the ghost light.", "2 It looked hungry.", "3 It is a lamp.", "2 A hungry lamp.");
        Conversation("1 My otter refuses to wear the hat.", "2 Is it wet?", "1 The otter or the hat?", "2 Yes.");
        Conversation("1 Earth gems first, then hearts. That is how I beat the walrus.", "2 I hit him with the soap.", "1 That also works.");
        Conversation("1 Save your skills for the last wave, I always say.", "2 I save mine for my birthday.", "3 That explains a lot.");
        Conversation("1 The thunder is out of order tonight.", "2 I can shout “boom”.", "1 Louder, please, and a little to the left.");
        Conversation("1 What happens if I swap two power gems?", "2 Try it.", "1 I have tried it. My eyebrows are gone.",
            "3 You look surprised. It suits you.");
        Conversation("1 Somebody has sewn up my sleeves!", "2 Those are the trousers, dear.");
        Conversation("1 I have been stuck in the trapdoor since the matinee.", "2 We know. You are very good in the part.");
        Conversation("1 Who is on lamp duty?", "2 You are.", "1 And who is on complaining duty?", "2 Also you.");
    }

    private void Replies()
    {
        Reply(@"^\W*(hi|hey|hello|good (morning|evening|day)|hallo|moin|servus|guten|salut|bonjour|bonsoir|coucou)\b",
            "Good evening! Mind the step.", "There you are! We have saved you a biscuit. Half of it.",
            "Hello, hello! Wipe your feet, the stage is freshly painted.", "Oh, good. Now we are enough for a queue.",
            "Come in! The kettle is on, and so is the second act.");
        Reply(@"\b(thank|thanks|thx|danke|merci)\b", "Don't mention it. Really, or they will all want something.", "Any time! Except during the soup.",
            "You would have done the same, with a better hat.", "I am blushing. You can't see it under the paint.");
        Reply(@"\b(ha(ha)+|he(he)+|hi(hi)+|lol|mdr)\b|:-?\)|:-?D|😂|🤣|😄|😀", "I have laughed so much that my moustache has come off.",
            "Stop it, I am holding a candle!", "I will steal that one for the second act.");
        Reply(@"\?", "I would ask the mouse. He knows everything, and he is too tired to lie.", "Yes. Unless it was a trick question. Then also yes.",
            "I know the answer! It has only gone out for some air.", "Try it, and tell us. We will stand over there.", "Left. It is nearly always left.");
        Reply("", "Hear, hear!", "I was just about to say that, only slower.", "Write that down, somebody.");
    }

    /// <summary>Adds a conversation. Each line begins with the number of the speaker.</summary>
    private void Conversation(params string[] lines) =>
        Rules.Talk.Conversations.Add(new([.. lines.Select(line => new ConversationLine(line[0] - '1', Told(line[2..])))]));

    private void Reply(string pattern, params string[] texts) => Rules.Talk.Replies.Add(new(pattern, [.. texts.Select(Told)]));

    private void Lines(string occasion, params string[] texts) => Rules.Talk.Lines[occasion] = [.. texts.Select(Told)];
}
