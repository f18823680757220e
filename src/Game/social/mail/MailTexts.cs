using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What is to be seen of a letter: its own words, or those of its template.</summary>
static class MailTexts
{
    extension(MailData mail)
    {
        CfgMail? Row => ConfigManager.Instance.GetCfgMail(mail.t);

        public string Title => mail.h != "" ? mail.h : mail.Row?.Title ?? "";
        // Friends write as they like.
        public string Text => mail.c != "" ? mail.mt == MailTypeEnum.FRIEND ? GameTexts.Plain(mail.c) : mail.c : mail.Row?.Txt ?? "";
        public string Sender => mail.s != "" ? mail.s : mail.Row?.From is { Length: > 0 } from ? from : "公寓老板";

        /// <summary>For a shop or an office stands whoever brings its letter.</summary>
        public Element Face => mail.mt == MailTypeEnum.SYSTEM && Portrait.Of(AgentType.NPC, mail.Row is { npc: not "" } row ? row.npc : CfgNPC.Pigeon) is { } who
            ? new Face(who.Figure, who.Skins)
            : PlayerFaces.Of(mail.Friend?.ava ?? mail.sa);
        public string Frame => mail.mt == MailTypeEnum.SYSTEM ? "" : PlayerFaces.Frame(mail.Friend?.avf ?? mail.saf);
        /// <summary>Who has written, as he looks today.</summary>
        InfoFriend? Friend => mail.mt == MailTypeEnum.FRIEND ? GameManager.selfGame._social.GetFriend(mail.sid) : null;

        /// <summary>By the server's calendar. Some letters are kept for years.</summary>
        public string Came => $"{GameManager.selfGame.DateOf(mail.rms):yyyy-MM-dd}";

        /// <summary>Seconds until it goes.</summary>
        public float Left => mail.ems == 0 ? float.PositiveInfinity : (mail.ems - GameManager.selfGame._serverTimestamp) / 1000f;
        public string LeftText => mail.Left switch
        {
            float.PositiveInfinity => "一直留着",
            >= 86400 and var left => $"有效期 {(int)left / 86400} 天",
            var left => $"有效期 {Durations.SecondsToString(left, true)}",
        };

        /// <summary>What lies in it.</summary>
        public List<PropData> Things()
        {
            var tables = ConfigManager.Instance;
            if (mail.rpd is not { } given) return tables.GetReward(mail.rid).items;
            return
            [
                .. given.T1.Select(c => new PropData(tables.GetCurrencyProp(c.Key), c.Value)),
                .. given.T2.Select(i => new PropData(i.Key, i.Value)),
                .. given.T7.Keys.Concat(given.T11.Keys).Select(id => new PropData(id, 1)),
            ];
        }
    }
}
