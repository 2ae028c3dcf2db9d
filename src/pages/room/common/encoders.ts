/*
 * Holds the encoder settings for each kind of picture and picks one by the type of the class. The
 * comparison is strict: 2 gives `privateClass` whatever the fallback, while '2' or undefined gives
 * the fallback, which is `usual` unless the caller names another.
 */
import {
  TRTCVideoResolution_1280_720,
  TRTCVideoResolution_480_270,
  TRTCVideoResolution_640_360,
  TRTCVideoResolution_960_540,
  TRTCVideoResolutionModePortrait,
  type EncoderParams,
} from '@/platform/live/rtc-engine'

/**
 * Without a fourth argument the minimum bitrate is 0; `screen` alone sets one.
 */
const preset = (
  videoResolution: EncoderParams['videoResolution'],
  videoFps: number,
  videoBitrate: number,
  minVideoBitrate = 0,
): EncoderParams => ({
  videoResolution,
  videoResolutionMode: TRTCVideoResolutionModePortrait,
  videoFps,
  videoBitrate,
  minVideoBitrate,
  enableAdjustRes: false,
})

/** How fine a picture is sent. */
export const encoders = {
  member: preset(TRTCVideoResolution_480_270, 15, 500),
  usual: preset(TRTCVideoResolution_640_360, 15, 900),
  manager: preset(TRTCVideoResolution_960_540, 15, 1300),
  privateClass: preset(TRTCVideoResolution_1280_720, 18, 1200),
  screen: preset(TRTCVideoResolution_1280_720, 15, 1200, 720),
}

/** In a private class there are only two pictures to carry. */
export const getDefaultVideoEncParams = (courseType: unknown, otherwise = encoders.usual) =>
  courseType === 2 ? encoders.privateClass : otherwise
