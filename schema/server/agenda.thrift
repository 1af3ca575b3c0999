namespace csharp QV.Server

include "../config/texts.thrift"

// What will happen at certain times, for example in a guild. It is stored, so that each act happens once, however many players wait for it.
struct Agenda {
  1: required list<PlannedAct> acts = []
}

struct PlannedAct {
  1: required string kind  // names the class that performs the act
  2: required i64 due  // Unix seconds
  3: optional string actor  // a bot's id
  4: optional string target  // a player's id
  5: optional texts.LocalizedString text
  6: optional list<string> values  // of the placeholders in the text
  7: optional double amount  // such as the damage of a battle
}

// What bots say.
struct Talk {
  1: required map<string, list<texts.LocalizedString>> lines = {}  // by occasion; {0} is a player's name
  4: required map<string, list<texts.LocalizedString>> voices = {}  // lines of a single bot, by its id
  2: required list<Conversation> conversations = []
  3: required list<ChatReply> replies = []  // the first one that fits a message is used
}

struct Conversation {
  1: required list<ConversationLine> lines
}

struct ConversationLine {
  1: required i32 speaker  // from 0
  2: required texts.LocalizedString text
}

struct ChatReply {
  1: required string pattern  // a regular expression
  2: required list<texts.LocalizedString> texts
}
