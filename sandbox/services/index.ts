import type { Service } from '../app'
import { chatFiles } from '../chat/files'
import { control } from './control'
import { phone } from './phone'
import { pictures } from './pictures'
import { storage } from './storage'

/** What answers beside the API. */
export const services: Service[] = [pictures, storage, chatFiles, phone, control]
