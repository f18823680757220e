using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The letter box. Once a day the post brings a few of the letters that a house of this level gets.</summary>
public sealed class Mails : Topic
{
    const int AtOnce = 3;
    const long Day = 24 * 60 * 60 * 1000;
    /// <summary>Who stays away for more than so many days is missed, and told so.</summary>
    const int Missed = 3;
    /// <summary>Days after which a letter without a template goes.</summary>
    const int Kept = 15;
    const string MissedYou = "ML013", Birthday = "ML012", NewYear = "ML020";
    static readonly (string Festival, string Letter)[] festivals = [(CfgOperateActivity.Winter, "ML008"), (CfgOperateActivity.Stars, "ML009")];

    sealed class Letters
    {
        public List<MailData> all = [];
        /// <summary>What the post has brought so far; each letter comes once.</summary>
        public List<string> brought = [];
        /// <summary>For which year each letter came that comes again.</summary>
        public Dictionary<string, long> years = [];
        public long day;
        public int last;
    }

    Letters Box => State<Letters>("letters");

    protected internal override void Tick()
    {
        Clear();
        long today = Get<Cycles>().Date;
        if (Box.day == today) return;
        if (Box.day > 0 && today - Box.day > Missed) Put(MissedYou);
        // On the first day there is enough to read.
        var due = Box.day > 0 ? Occasions().ToList() : [];
        Box.day = today;
        foreach (var (letter, year) in due)
        {
            if (Box.years.GetValueOrDefault(letter) == year) continue;
            Box.years[letter] = year;
            Put(letter);
        }
        int level = Get<Level>().Reached;
        foreach (var row in Server.Tables._cfgMails.Where(m => m.lv > 0 && m.lv <= level && !Box.brought.Contains(m.id)).Take(AtOnce).ToList())
        {
            Box.brought.Add(row.id);
            Put(row.id);
        }
        Announce();
    }

    /// <summary>What the calendar has for today.</summary>
    IEnumerable<(string Letter, long Year)> Occasions()
    {
        var today = Server.Time;
        foreach (var (festival, letter) in festivals)
        {
            if (Get<Cycles>().EndOf(festival) == 0) continue;
            // In another time zone it has begun some hours earlier or later.
            long begin = Get<Cycles>().BeginOf(festival), told = Box.years.GetValueOrDefault(letter);
            yield return (letter, Math.Abs(begin - told) < Day ? told : begin);
        }
        if (Get<Profile>().IsBirthday(today)) yield return (Birthday, today.Year);
        // The years of the house pass quickly: only the first one is worth a letter.
        if (Get<GameClock>().Day >= StaticData.DAY_PER_MONTH * StaticData.MONTH_PER_YEAR) yield return (NewYear, 1);
    }

    void Put(string template)
    {
        var row = Server.Tables.GetCfgMail(template) ?? throw new ArgumentException($"no letter {template}");
        Box.all.Add(new MailData { mid = $"{++Box.last}", t = template, rid = row.reward, rms = Now, ems = row.days == 0 ? 0 : Now + row.days * Day });
    }

    /// <summary>Of several presents only one may lie in a letter: it is chosen before he looks.</summary>
    static PendingRewardData Pack(List<CfgReward> parts)
    {
        var packed = new PendingRewardData();
        foreach (var part in parts)
        {
            var amounts = part.rewardType == CfgReward.Money ? packed.T1 : packed.T2;
            amounts[part.item] = amounts.GetValueOrDefault(part.item) + Math.Max(1, part.count);
        }
        return packed;
    }

    public void Bring(string template)
    {
        Put(template);
        Announce();
    }

    /// <summary>Of several that tell the same, one that does not lie there yet.</summary>
    internal void BringOneOf(params IEnumerable<string> templates) { if (templates.FirstOrDefault(t => !Box.all.Exists(l => l.t == t)) is { } fresh) Bring(fresh); }

    /// <summary>Only the first time; after that he knows.</summary>
    internal void BringOnce(string template)
    {
        if (Box.brought.Contains(template)) return;
        Box.brought.Add(template);
        Bring(template);
    }

    /// <summary>A letter with words of its own. There may be one each day, so they go as others do.</summary>
    internal void Bring(string title, string text, string sender, string reward) => Bring(new MailData { h = title, c = text, s = sender, rid = reward, ems = Now + Kept * Day });

    internal void Bring(MailData letter)
    {
        (letter.mid, letter.rms) = ($"{++Box.last}", Now);
        Box.all.Add(letter);
        Announce();
        if (letter.mt == MailTypeEnum.FRIEND) Send("MAIL_ADD", letter);
    }

    static bool IsParcel(MailData letter) => letter.rid == "" && letter.rpd != null && letter.IsRewardPending();
    internal int Parcels => Box.all.Count(IsParcel);

    /// <summary>Old letters go. What still lay in them is not lost; parcels are kept at the station.</summary>
    void Clear()
    {
        // Those of cards and regulars had no end once, and there may be hundreds.
        foreach (var letter in Box.all) if (letter is { ems: 0, t: "", rid: not "" }) letter.ems = letter.rms + Kept * Day;
        var old = Box.all.Where(m => m.ems > 0 && m.ems <= Now).ToList();
        if (old.Count == 0) return;
        foreach (var parcel in old.Where(IsParcel)) Get<Parcels>().Keep(new() { user = parcel.s, payed = true, things = parcel.rpd!.T2 });
        Take(old.FindAll(m => !IsParcel(m)), RewardReason.NOT_POPUP);
        Remove(old);
    }

    void Take(List<MailData> letters, RewardReason why)
    {
        var things = letters.Where(m => m.IsRewardPending()).SelectMany(m => m.rpd is { } packed ? Gifts.Money(packed.T1).Concat(Gifts.Things(packed.T2)) : Get<Gifts>().Draw(m.rid)).ToList();
        foreach (var letter in letters) letter.st = letter.HaveReward() ? MailStatusEnum.GOT : MailStatusEnum.READ;
        if (things.Count > 0) Get<Gifts>().Give(things, why);
    }

    void Remove(List<MailData> letters)
    {
        Box.all.RemoveAll(letters.Contains);
        Send("MAIL_DEL", new MAIL_DEL_Data { mids = [.. letters.Select(m => m.mid)] });
        Announce();
    }

    [Login(LoginStage.Rest)]
    void Announce() => Send("MAIL_FINAL", new MAIL_FINAL_Data { mid = Box.last == 0 ? "" : $"{Box.last}", unread = [.. Box.all.Where(m => m.IsUnread()).Select(m => m.mid)] });

    void TellStatus(List<MailData> letters) => Send("MAIL_STATUS", new MAIL_STATUS_Data { sts = new(letters.Select(m => KeyValuePair.Create(m.mid, m.st))) });

    /// <summary>Null when it has gone in the very moment in which the player touched it. Nothing of it is lost, so he gets no refusal.</summary>
    MailData? Find(MAIL_Data d) => Box.all.Find(m => m.mid == d.mid);

    [Request("MAIL_GET_ALL", Again = true)]
    void SendAll()
    {
        foreach (var letter in Box.all.Where(m => m.rid != "" && m.IsRewardPending())) letter.rpd ??= Pack(Get<Gifts>().Draw(letter.rid));
        Send("MAIL_ALL", new MailAllData { mid = $"{Box.last}", all = Box.all });
    }

    [Request("MAIL_READ")]
    void Read(MAIL_Data d)
    {
        if (Find(d) is { } letter && letter.IsUnread()) letter.st = MailStatusEnum.READ;
    }

    [Request("MAIL_GET_REWARD")]
    void TakeOne(MAIL_Data d)
    {
        if (Find(d) is not { } letter) return;
        Demand(letter.IsRewardPending(), $"nothing lies in letter {d.mid}");
        Take([letter], RewardReason.MAIL);
        TellStatus([letter]);
    }

    [Request("MAIL_GET_ALL_REWARD")]
    void TakeAll()
    {
        var waiting = Box.all.Where(m => m.IsPending()).ToList();
        Take(waiting, RewardReason.MAIL);
        TellStatus(waiting);
    }

    [Request("MAIL_DEL")]
    void Delete(MAIL_Data d) { if (Find(d) is { } letter) Remove([letter]); }

    /// <summary>Only what is read and empty.</summary>
    [Request("MAIL_DEL_ALL")]
    void DeleteAll() => Remove([.. Box.all.Where(m => !m.IsPending())]);
}
