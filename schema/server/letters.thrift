namespace csharp QV.Server

include "../config/gates.thrift"
include "../config/texts.thrift"
include "../profile/rewards.thrift"

// A letter of the system. The server puts it together in the reader's language when it is sent.
struct Letter {
  1: required texts.LocalizedString sender  // signs the letter; empty if nobody does
  2: required texts.LocalizedString title  // in title and text, {0}, {1} and so on stand for the values that are sent
  3: required texts.LocalizedString text
  4: optional string layoutId  // a key of inboxMessageLayouts, for a button of its own
  5: required list<rewards.Reward> presents
  6: optional gates.Gate2 condition  // if set, every player gets the letter once, when the condition holds
}
